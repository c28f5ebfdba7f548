/*
 * Holds the English terms of use as plain data: a title, opening paragraphs, and sections that
 * each have a title and a list of paragraphs. The company name, the site and the mail address come
 * from the contact module and are put into the text when this module is loaded, so they are
 * changed there and not here. The Spanish module exports the same name with the same shape, so
 * code that can show one can show the other. By its own opening, this text is a translation, and
 * the Spanish one prevails where they differ.
 */
import { company, mailAddress, site } from './contact';

/**
 * Each string is one paragraph, and list markers are typed into it: a new ground between 3 and 4
 * under the closing of accounts means renumbering 4 to 12 by hand. Strings that contain a contact
 * value need backticks; in ordinary quotes the placeholder would be shown literally. The
 * apostrophes are typographic, so they do not end a string in single quotes. Some sentences
 * describe the app itself, such as the box ticked on registering, which SignupPage enforces with
 * its term rule. A change to such behaviour has to be carried into both languages.
 */
export const terms = {
  title: 'ORVANE TERMS AND CONDITIONS OF USE',
  opening: [
    `These terms are an agreement between ${company}, the company behind Orvane (${site}), and you, who use the service for yourself or on behalf of a law firm, a notary office or another organisation.`,
    'The Orvane platform, with its app, web site, brand and design, belongs to the company. What each user publishes remains that user’s own.',
    'To enter and use Orvane you have to accept these terms. They were written in Spanish: if a translation says something else, the Spanish text prevails.',
    'When we say Orvane here, we mean the phone app, the web site, the services offered in them and, where it fits, the company that provides them.',
  ],
  sections: [
    {
      title: 'Acceptance of the terms',
      text: [
        'You accept these terms when you tick the box on registering. You can read them first, from the same form.',
        'By opening an account you warrant that:',
        '1. you are of age and may enter into contracts for yourself, or have the permission of the organisation you act for;',
        '2. the details you give us are true, and you will keep them up to date.',
        'If you accept on behalf of an organisation, “you” also means that organisation.',
      ],
    },
    {
      title: 'Description of the service',
      text: [
        'Orvane is a network of legal services. It brings people who look for help together with law firms, notary offices, translation companies, lawyers, notaries and translators.',
        'In Orvane you can look through profiles and services, contact whom you choose, publish a request and compare the offers you receive, take part in the wall and the communities, send messages and follow events. Law firms also have tools for their daily office work.',
        'Orvane is neither a law firm nor a notary office: it gives no legal advice, does not represent you and does not decide on your case. Using it creates no lawyer–client relationship with the company.',
        'You enter into the contract for a legal service with whoever provides it. That person or organisation answers for their work, their licence and the price they offer.',
      ],
    },
    {
      title: 'Access and use',
      text: [
        'You may use Orvane for lawful purposes, personal or professional, and with respect for other people. You may not:',
        '• pass yourself off as somebody else, or advertise a degree, licence or speciality that you do not have;',
        '• publish illegal, offensive or misleading content, other people’s data without permission, or information under professional secrecy;',
        '• send unsolicited advertising, or collect other users’ data for purposes that have nothing to do with the service;',
        '• enter other people’s accounts, get around security measures or overload the service.',
        'What you publish remains yours. You allow us to store and show it, free of charge and only to provide the service, for as long as it is published.',
        'You answer for what you publish: make sure that you have the right to use the texts and photos you share.',
        'We may remove a post that breaks these rules. We will tell you why, unless the law forbids it.',
      ],
    },
    {
      title: 'Further conditions of access',
      text: [
        'You need a compatible phone or browser and an internet connection. You pay for your own mobile data.',
        'Camera, location, contacts and notifications are optional. The phone asks for your permission when they are needed, and you can withdraw it in its settings.',
        'Some functions depend on the kind of account or on your firm’s plan. Without a connection the app shows the last information it stored, with its date, which may be out of date.',
      ],
    },
    {
      title: 'Registered accounts and their verification',
      text: [
        'An account is personal. Register with your name and an e-mail address that you read. In a law firm, each person must have an account of their own.',
        'Take care of your password and do not share it. What is done from your account counts as done by you, unless you had told us that somebody else was using it or the fault is ours.',
        `If you lose access or suspect that somebody else got in, change the password and write to ${mailAddress}.`,
        'We may ask professionals and organisations for documents that prove their identity, degree and licence. We use them only to verify the account.',
        'Verifying an account means that we looked at those documents on a given date. It guarantees neither the quality of the service nor that the licence is still valid: before you hire somebody, check it in the official register.',
      ],
    },
    {
      title: 'Risks of transactions and of use',
      text: [
        'In a legal matter nobody can promise you a result. Read the whole offer and ask for scope, price and dates in writing before you accept.',
        'Legal deadlines run even when you have published a request. If your matter is urgent, look for help at once and do not wait for offers.',
        'Do not publish on the wall, in a community or in a request what must remain secret. Messages that precede a contract may not be protected by professional secrecy.',
        'A message, a notification or a payment may be late or fail: keep a copy of what matters and make sure that it arrived. Be wary of anybody who asks for your password or for a payment that was not agreed. We will never ask for your password.',
      ],
    },
    {
      title: 'Reports and recommendations',
      text: [
        'You can report a post that seems improper to you. We review it and decide by these terms. Reporting in bad faith breaks them, too.',
        'Votes, views and comments come from other users; they are no recommendations by Orvane, and neither is the order of a list. Sponsors’ ads are paid advertising.',
        'The reports of the office tools are worked out from the data that each firm enters. They do not replace an accountant’s review and are no financial, tax or legal advice.',
      ],
    },
    {
      title: 'Financial regulation',
      text: [
        'Orvane is neither a bank nor a financial institution: it takes no deposits, gives no credit and holds no money for its users.',
        'Payments pass through authorised institutions with rules of their own. Where the law against money laundering requires it, we may ask you to identify yourself, stop a transaction and inform the authorities.',
      ],
    },
    {
      title: 'Closing of accounts and unverified accounts',
      text: [
        'You can close your account whenever you like, without giving reasons. Just ask for it from the e-mail address you registered with.',
        'We may suspend or close an account on these grounds:',
        '1. giving false details on registering, or not correcting them when we ask;',
        '2. passing oneself off as another person or organisation;',
        '3. practising without the degree or licence that the law requires;',
        '4. not handing in the documents for verification in the time given;',
        '5. breaking these terms seriously or repeatedly;',
        '6. using the service for fraud or another crime;',
        '7. harassing, threatening or discriminating against other people;',
        '8. publishing confidential information or other people’s data without permission;',
        '9. manipulating votes, comments or offers;',
        '10. endangering the security or the working of the service;',
        '11. not paying for an expired plan after a reminder;',
        '12. an order of the competent authority.',
        'Before we close an account we give notice, state the ground and give the opportunity to answer, unless other people are in danger or the law forbids it.',
        'A professional account that has not been verified may be limited: it may not appear in the lists or be able to send offers until we verify it.',
        'Once the account is closed, your profile and your posts are no longer shown. Contracts that you have already entered into stand, and we keep only what the law obliges us to keep.',
      ],
    },
    {
      title: 'Service charges and transaction costs',
      text: [
        'If you are looking for legal help, registering, using the directory and publishing requests cost you nothing.',
        'Law firms and professionals can subscribe to paid plans. The price and length of each plan are shown before you subscribe and are listed in the Tariff.',
        'The fees of a legal service are set by whoever provides it. Ask whether they include taxes, duties and the costs of third parties.',
        'Your bank or means of payment may charge you a commission or apply its own exchange rate. We neither set nor receive those costs.',
        `If you do not recognise a charge, write to ${mailAddress} and we will go through it with you.`,
      ],
    },
    {
      title: 'Means of payment',
      text: [
        'When you pay in Orvane you will see which of these means are available in your country:',
        '1. credit card;',
        '2. debit card;',
        '3. bank transfer;',
        '4. deposit into an account;',
        '5. electronic wallet.',
        'Use only means of payment that are in your name or that you have permission to use.',
        'Your card details are handled by the institution that processes the payment. We do not store them.',
      ],
    },
    {
      title: 'Refunds',
      text: [
        'If we charge you too much or by mistake, we return the difference by the same means of payment.',
        'You can cancel a plan whenever you like; it stays active until the end of the period you paid for. If the law gives you the right to withdraw from the purchase, we respect it.',
        'The refund of fees is agreed with whoever provided the legal service. If you cannot agree, we may give both sides what is on record in Orvane, but we do not decide the dispute.',
      ],
    },
    {
      title: 'Availability',
      text: [
        'We work to keep Orvane available every day, but we cannot promise that it will never fail.',
        'Sometimes the service has to stop for maintenance. When it can be foreseen, we will tell you in good time.',
        'We may change or withdraw functions. If a paid plan loses something essential that way, you can cancel it and we return the part you did not use.',
      ],
    },
    {
      title: 'Limited right of use',
      text: [
        'We give you a personal, non-exclusive and revocable permission to use the app while you have access to the service. You may not copy, sell or rent it out, nor decompile it beyond what the law allows.',
        'The name and the logo of Orvane may be used only with written permission, except to say, when it is true, that you have a profile in the network.',
      ],
    },
    {
      title: 'Programming interfaces and widgets',
      text: [
        'If we give you access to a programming interface or to a widget for your site, use it only for the purpose agreed and within the limits we state.',
        'You answer for what you build with them. We may change or withdraw them, and suspend at once an access that endangers other people’s data.',
      ],
    },
    {
      title: 'Outside web sites',
      text: [
        'Orvane has links to the sites of professionals, social networks, advertisers and other third parties. They open outside the app.',
        'We do not control those sites and do not answer for them. Read their conditions before you give them your data.',
      ],
    },
    {
      title: 'Applicable law and jurisdiction',
      text: [
        'These terms are governed by the law of the country where the company has its registered office.',
        'Before you go to court, tell us about the problem: we will try to solve it within thirty days.',
        'If we cannot agree, the courts of that place decide. If you are a consumer, you keep the protection of your own country’s law and can turn to its courts.',
      ],
    },
    {
      title: 'Limitation of liability',
      text: [
        'We are liable without limit for harm that we cause on purpose or by gross negligence, and wherever the law does not allow liability to be limited. In all other cases:',
        'a) we are not liable for lost profits or other indirect harm;',
        'b) we pay at most what you paid us in the twelve months before the harm, or one hundred US dollars if that is more.',
        'We are not liable for the work, the advice or the breaches of those who offer their services in the network, nor for what users publish.',
        'None of this reduces the rights that the law gives to consumers.',
      ],
    },
    {
      title: 'Indemnity',
      text: [
        'If somebody brings a claim against us for something that you did or published in Orvane against these terms, you bear the reasonable costs of that claim as far as you are at fault. We will tell you soon, and you can take part in the defence.',
      ],
    },
    {
      title: 'Miscellaneous',
      text: [
        'If we do not use a right at once, we do not give it up.',
        'You cannot pass your account on to somebody else. If another company takes over Orvane, we will tell you and you can close your account.',
        'Nobody is liable for what they could neither foresee nor avoid, such as a natural disaster or a general failure of power or of the internet.',
      ],
    },
    {
      title: 'Changes to the terms',
      text: [
        'We may update these terms when the service or the law changes. If the change is important, we will tell you by e-mail or in the app at least thirty days before.',
        'If you do not agree, you can close your account before that date. If you go on using the service afterwards, you accept the new version.',
      ],
    },
    {
      title: 'Privacy',
      text: [
        'We process the data you give us on registering, the data you publish and those that the service needs to work, such as your language or the identifier by which your phone receives notifications. We use them to provide the service, keep it secure and comply with the law. We do not sell them.',
        'Other people see your profile and your posts. When you contact a professional or publish a request, those who receive it see the data you include in it.',
        'You can ask us to show, correct or delete your data. When you sign out, the app deletes from the phone your password and the copies of what you looked at.',
      ],
    },
    {
      title: 'Severability',
      text: ['If a court declares a part of these terms invalid, the rest remains in force.'],
    },
    {
      title: 'Non-acceptance',
      text: [
        'If you do not agree with these terms, do not register or use Orvane. If you already have an account, you can close it.',
      ],
    },
    {
      title: 'Contact',
      text: [`If you have questions about these terms, write to ${mailAddress}. We answer in Spanish and in English.`],
    },
  ],
};
