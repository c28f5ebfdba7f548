/*
 * Holds the Spanish terms of use, the version that prevails over translations according to its
 * third opening paragraph. It is plain data in the same shape as the English module: title,
 * opening and sections, under the same exported name. Company, site and mail address are filled in
 * from the contact module at load time, so both languages name the same ones. A change of meaning
 * belongs here first and then in the translation.
 */
import { company, mailAddress, site } from './contact';

/**
 * The 25 sections stand in the same order as in the English text, so a section can be found in
 * both by its position. Paragraphs cannot be paired that way, because some are split differently:
 * the section on privacy has four here and three in English. When a section is added, moved or
 * removed, do the same in the other language. The twelve grounds for closing an account also agree
 * one by one, and their numbers are part of the strings, so an insertion means renumbering in both
 * files.
 */
export const terms = {
  title: 'TÉRMINOS Y CONDICIONES DE USO DE ORVANE',
  opening: [
    `Estos términos son un acuerdo entre ${company}, la empresa que está detrás de Orvane (${site}), y tú, que usas el servicio por tu cuenta o en nombre de un bufete, una notaría u otra organización.`,
    'La plataforma Orvane, con su aplicación, su sitio web, su marca y su diseño, pertenece a la empresa. Lo que publica cada persona sigue siendo suyo.',
    'Para entrar en Orvane y usarla tienes que aceptar estos términos. Están escritos en español: si una traducción dice otra cosa, vale el texto en español.',
    'Cuando aquí decimos Orvane nos referimos a la aplicación para el teléfono, al sitio web, a los servicios que se ofrecen en ellos y, según el caso, a la empresa que los presta.',
  ],
  sections: [
    {
      title: 'Aceptación de los términos',
      text: [
        'Aceptas estos términos cuando marcas la casilla al registrarte. Puedes leerlos antes, desde el mismo formulario.',
        'Al abrir una cuenta garantizas que:',
        '1. eres mayor de edad y puedes contratar por ti, o tienes permiso de la organización en cuyo nombre actúas;',
        '2. los datos que nos das son verdaderos y los mantendrás al día.',
        'Si aceptas en nombre de una organización, “tú” también quiere decir esa organización.',
      ],
    },
    {
      title: 'Descripción del servicio',
      text: [
        'Orvane es una red de servicios legales. Acerca a quienes buscan ayuda a bufetes, notarías, empresas de traducción, abogados, notarios y traductores.',
        'En Orvane puedes consultar perfiles y servicios, contactar a quien elijas, publicar una solicitud y comparar las ofertas que recibas, participar en el muro y en las comunidades, enviar mensajes y seguir eventos. Los bufetes tienen además herramientas para su gestión diaria.',
        'Orvane no es un bufete ni una notaría: no da asesoría legal, no te representa y no decide sobre tu caso. Usarla no crea una relación de abogado y cliente con la empresa.',
        'El contrato por un servicio legal lo celebras con quien lo presta. Esa persona u organización responde por su trabajo, por su licencia y por el precio que ofrece.',
      ],
    },
    {
      title: 'Acceso y uso',
      text: [
        'Puedes usar Orvane para fines lícitos, personales o de tu profesión, y con respeto a las demás personas. No está permitido:',
        '• hacerte pasar por otra persona o anunciar un título, una licencia o una especialidad que no tienes;',
        '• publicar contenido ilegal, ofensivo o engañoso, datos ajenos sin permiso o información amparada por el secreto profesional;',
        '• enviar publicidad no solicitada o reunir datos de otros usuarios para fines ajenos al servicio;',
        '• entrar en cuentas ajenas, eludir las medidas de seguridad o sobrecargar el servicio.',
        'Lo que publicas sigue siendo tuyo. Nos autorizas a guardarlo y mostrarlo, sin costo y solo para prestar el servicio, mientras esté publicado.',
        'Tú respondes por lo que publicas: asegúrate de tener derecho a usar los textos y las fotos que compartes.',
        'Podemos retirar una publicación que incumpla estas reglas. Te diremos por qué, salvo que la ley lo impida.',
      ],
    },
    {
      title: 'Otras condiciones de acceso',
      text: [
        'Necesitas un teléfono o un navegador compatible y conexión a internet. Los datos móviles corren por tu cuenta.',
        'La cámara, la ubicación, los contactos y las notificaciones son optativos. El teléfono te pide permiso cuando hacen falta, y puedes retirarlo en sus ajustes.',
        'Algunas funciones dependen del tipo de cuenta o del plan de tu bufete. Sin conexión, la aplicación muestra la última información guardada, con su fecha, que puede no estar al día.',
      ],
    },
    {
      title: 'Cuentas registradas y su verificación',
      text: [
        'La cuenta es personal. Regístrate con tu nombre y con un correo que revises. En un bufete, cada persona debe tener su propia cuenta.',
        'Cuida tu contraseña y no la compartas. Lo que se haga desde tu cuenta se considera hecho por ti, salvo que nos hayas avisado de un uso ajeno o que la falla sea nuestra.',
        `Si pierdes el acceso o sospechas que alguien más entró, cambia la contraseña y escríbenos a ${mailAddress}.`,
        'Podemos pedir a profesionales y organizaciones documentos que prueben su identidad, su título y su licencia. Los usamos solo para verificar la cuenta.',
        'Verificar una cuenta significa que revisamos esos documentos en una fecha determinada. No garantiza la calidad del servicio ni que la licencia siga vigente: antes de contratar, confírmala en el registro oficial.',
      ],
    },
    {
      title: 'Riesgos de las operaciones y del uso',
      text: [
        'En un asunto legal nadie puede prometerte un resultado. Lee la oferta completa y pide por escrito el alcance, el precio y los plazos antes de aceptar.',
        'Los plazos legales corren aunque hayas publicado una solicitud. Si tu asunto es urgente, busca ayuda de inmediato y no esperes a que lleguen ofertas.',
        'No publiques en el muro, en una comunidad o en una solicitud lo que deba quedar en secreto. Los mensajes anteriores a un contrato pueden no estar protegidos por el secreto profesional.',
        'Un mensaje, una notificación o un pago puede retrasarse o fallar. Guarda copia de lo importante y confirma que llegó.',
        'Desconfía de quien te pida la contraseña o un pago fuera de lo acordado. Nosotros nunca te pediremos la contraseña.',
      ],
    },
    {
      title: 'Reportes y recomendaciones',
      text: [
        'Puedes reportar una publicación que te parezca indebida. La revisamos y decidimos según estos términos. Reportar de mala fe también los incumple.',
        'Los votos, las visitas y los comentarios vienen de otros usuarios; no son recomendaciones de Orvane, como tampoco lo es el orden de una lista. Los anuncios de patrocinadores son publicidad pagada.',
        'Los informes de las herramientas de gestión se calculan con los datos que registra cada bufete. No sustituyen la revisión de un contador ni son asesoría financiera, tributaria o legal.',
      ],
    },
    {
      title: 'Regulación financiera',
      text: [
        'Orvane no es un banco ni una entidad financiera: no recibe depósitos, no da crédito y no custodia dinero de sus usuarios.',
        'Los pagos pasan por entidades autorizadas, con sus propias reglas. Cuando lo exija la ley contra el lavado de activos, podemos pedirte que te identifiques, detener una operación e informar a la autoridad.',
      ],
    },
    {
      title: 'Cierre de cuentas y cuentas sin verificar',
      text: [
        'Puedes cerrar tu cuenta cuando quieras, sin dar razones. Basta con pedirlo desde el correo con el que te registraste.',
        'Nosotros podemos suspender o cerrar una cuenta por estas causas:',
        '1. dar datos falsos al registrarse o no corregirlos cuando lo pedimos;',
        '2. hacerse pasar por otra persona u organización;',
        '3. ejercer sin el título o la licencia que exige la ley;',
        '4. no entregar los documentos de verificación en el plazo indicado;',
        '5. incumplir estos términos de forma grave o repetida;',
        '6. usar el servicio para un fraude u otro delito;',
        '7. acosar, amenazar o discriminar a otras personas;',
        '8. publicar información confidencial o datos ajenos sin permiso;',
        '9. manipular votos, comentarios u ofertas;',
        '10. poner en riesgo la seguridad o el funcionamiento del servicio;',
        '11. no pagar un plan vencido después de un aviso;',
        '12. una orden de la autoridad competente.',
        'Antes de cerrar una cuenta avisamos, decimos la causa y damos la oportunidad de responder, salvo que haya peligro para otras personas o que la ley lo impida.',
        'Una cuenta profesional sin verificar puede quedar limitada: quizá no aparezca en las listas o no pueda enviar ofertas hasta que la verifiquemos.',
        'Cuando la cuenta se cierra dejan de mostrarse tu perfil y tus publicaciones. Los contratos que ya celebraste siguen en pie, y conservamos solo lo que la ley nos obliga a guardar.',
      ],
    },
    {
      title: 'Cargos del servicio y costos de las operaciones',
      text: [
        'Si buscas ayuda legal, registrarte, consultar el directorio y publicar solicitudes no te cuesta nada.',
        'Los bufetes y los profesionales pueden contratar planes de pago. El precio y la duración de cada plan se muestran antes de contratar y constan en el Tarifario.',
        'Los honorarios de un servicio legal los fija quien lo presta. Pregunta si incluyen impuestos, tasas y gastos de terceros.',
        'Tu banco o tu medio de pago puede cobrarte comisiones o aplicar su propio tipo de cambio. Esos costos no los fijamos ni los recibimos nosotros.',
        `Si no reconoces un cargo, escríbenos a <a href="mailto:${mailAddress}">${mailAddress}</a> y lo revisamos contigo.`,
      ],
    },
    {
      title: 'Medios de pago',
      text: [
        'Al pagar en Orvane verás cuáles de estos medios están disponibles en tu país:',
        '1. tarjeta de crédito;',
        '2. tarjeta de débito;',
        '3. transferencia bancaria;',
        '4. depósito en cuenta;',
        '5. billetera electrónica.',
        'Usa solo medios de pago que estén a tu nombre o que tengas permiso de usar.',
        'Los datos de tu tarjeta los trata la entidad que procesa el pago. Nosotros no los guardamos.',
      ],
    },
    {
      title: 'Reembolsos',
      text: [
        'Si te cobramos de más o por error, te devolvemos la diferencia por el mismo medio de pago.',
        'Puedes cancelar un plan cuando quieras; sigue activo hasta el final del periodo pagado. Si la ley te da derecho a desistir de la compra, lo respetamos.',
        'El reembolso de honorarios se acuerda con quien prestó el servicio legal. Si no hay acuerdo, podemos entregar a ambas partes lo que conste en Orvane, pero no decidimos la disputa.',
      ],
    },
    {
      title: 'Disponibilidad',
      text: [
        'Trabajamos para que Orvane esté disponible todos los días, pero no podemos prometer que nunca falle.',
        'A veces hay que detener el servicio por mantenimiento. Cuando se pueda prever, lo avisaremos con tiempo.',
        'Podemos cambiar o retirar funciones. Si un plan pagado pierde así algo esencial, puedes cancelarlo y te devolvemos la parte que no usaste.',
      ],
    },
    {
      title: 'Derecho de uso limitado',
      text: [
        'Te damos un permiso personal, no exclusivo y revocable para usar la aplicación mientras tengas acceso al servicio.',
        'No puedes copiarla, venderla ni alquilarla, ni descompilarla más allá de lo que permite la ley.',
        'El nombre y el logotipo de Orvane se usan solo con permiso escrito, salvo para decir, cuando es cierto, que tienes un perfil en la red.',
      ],
    },
    {
      title: 'Interfaces de programación y widgets',
      text: [
        'Si te damos acceso a una interfaz de programación o a un widget para tu sitio, úsalo solo para el fin acordado y dentro de los límites que indiquemos.',
        'Respondes por lo que construyas con ellos. Podemos cambiarlos o retirarlos, y suspender de inmediato un acceso que ponga en peligro datos ajenos.',
      ],
    },
    {
      title: 'Sitios web externos',
      text: [
        'En Orvane hay enlaces a sitios de profesionales, redes sociales, anunciantes y otros terceros. Se abren fuera de la aplicación.',
        'No controlamos esos sitios ni respondemos por ellos. Revisa sus condiciones antes de darles tus datos.',
      ],
    },
    {
      title: 'Ley aplicable y jurisdicción',
      text: [
        'Estos términos se rigen por la ley del país donde la empresa tiene su domicilio.',
        'Antes de acudir a un tribunal, cuéntanos el problema: intentaremos resolverlo en un plazo de treinta días.',
        'Si no hay acuerdo, deciden los tribunales de ese domicilio. Si eres consumidor, conservas la protección de la ley de tu país y puedes acudir a sus tribunales.',
      ],
    },
    {
      title: 'Límites de la responsabilidad',
      text: [
        'Respondemos sin límite por el daño que causemos con intención o por culpa grave, y siempre que la ley no permita limitar la responsabilidad. En los demás casos:',
        '• no respondemos por ganancias perdidas ni por otros daños indirectos;',
        '• pagamos como máximo lo que nos pagaste en los doce meses anteriores al daño, o cien dólares de los Estados Unidos si esa suma es mayor.',
        'No respondemos por el trabajo, los consejos ni los incumplimientos de quienes ofrecen sus servicios en la red, ni por lo que publican los usuarios.',
        'Nada de esto reduce los derechos que la ley da a los consumidores.',
      ],
    },
    {
      title: 'Indemnización',
      text: [
        'Si alguien nos reclama por algo que hiciste o publicaste en Orvane en contra de estos términos, asumes los costos razonables de esa reclamación en la medida de tu culpa. Te avisaremos pronto y podrás participar en la defensa.',
      ],
    },
    {
      title: 'Disposiciones varias',
      text: [
        'Si no ejercemos un derecho de inmediato, no renunciamos a él.',
        'No puedes ceder tu cuenta a otra persona. Si otra empresa se hace cargo de Orvane, te avisaremos y podrás cerrar tu cuenta.',
        'Nadie responde por lo que no pudo prever ni evitar, como un desastre natural o un corte general de energía o de internet.',
      ],
    },
    {
      title: 'Cambios en los términos',
      text: [
        'Podemos actualizar estos términos cuando cambien el servicio o la ley. Si el cambio es importante, te avisaremos por correo o en la aplicación al menos treinta días antes.',
        'Si no estás de acuerdo, puedes cerrar tu cuenta antes de esa fecha. Si sigues usando el servicio después, aceptas la nueva versión.',
      ],
    },
    {
      title: 'Privacidad',
      text: [
        'Tratamos los datos que nos das al registrarte, los que publicas y los que el servicio necesita para funcionar, como tu idioma o el identificador con el que tu teléfono recibe notificaciones.',
        'Los usamos para prestar el servicio, cuidar su seguridad y cumplir la ley. No los vendemos.',
        'Otras personas ven tu perfil y tus publicaciones. Cuando contactas a un profesional o publicas una solicitud, quienes la reciben ven los datos que incluyes en ella.',
        'Puedes pedirnos que te mostremos, corrijamos o borremos tus datos. Al cerrar sesión, la aplicación borra del teléfono tu contraseña y las copias de lo que consultaste.',
      ],
    },
    {
      title: 'Nulidad parcial',
      text: ['Si un tribunal declara inválida una parte de estos términos, el resto sigue vigente.'],
    },
    {
      title: 'Falta de aceptación',
      text: [
        'Si no estás de acuerdo con estos términos, no te registres ni uses Orvane. Si ya tienes una cuenta, puedes cerrarla.',
      ],
    },
    {
      title: 'Contacto',
      text: [
        `Si tienes preguntas sobre estos términos, escríbenos a ${mailAddress}. Respondemos en español y en inglés.`,
      ],
    },
  ],
};
