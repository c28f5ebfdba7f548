/**
 * Supplies the cast of the demo marketplace: firms grouped by kind, professionals without a firm,
 * and services that no firm offers. This map is the root of the types: its keys become Kind, which
 * FIRMS must cover in full, and its values are the only professions that ON_THEIR_OWN accepts.
 * That depends on "as const", without which the values would widen to string and a misspelt
 * profession would pass the type check. The extra strings after a firm's name carry no label, and
 * their position does not tell a place from a specialisation: Cordillera Legal is followed by a
 * place, Montesclaros Penalistas directly by 'Derecho penal'.
 */
export const PROFESSIONS = { law_firm: 'lawyer', notary_office: 'notary', translation_company: 'translator' } as const;
/**
 * Derived from the keys, so a new kind of firm is added in PROFESSIONS alone and the compiler then
 * asks for its entries in the tables typed as Record<Kind, ...>: FIRMS here, and SERVICES and
 * ENGLISH_SERVICES in services.ts. The posts are not checked in that way: PostText merely accepts
 * the new kind as an author, and nothing demands a post from it.
 */
export type Kind = keyof typeof PROFESSIONS;

/** What a firm is called, and what its name tells: where it is, or what it does best. */
export const FIRMS: Record<Kind, [name: string, ...told: string[]][]> = {
  law_firm: [
    ['Bufete Arriaga y Montalvo', 'Valdeluna'], ['Despacho Echeverría Villaseñor Internacional'], ['Cordillera Legal', 'Sotoventura'], ['Quintanilla Asociados'],
    ['Salvatierra & Ponce Abogados'], ['Mirador Jurídico', 'Alcorada'], ['Olivares Peña Consultores Legales'], ['Barrientos Santamaría'], ['Toga Norte'],
    ['Galarza, Iturbe y Compañía'], ['Faro Abogados de Familia', 'Las Velas', 'Derecho de familia'], ['Bufete Villarroel'], ['Estudio Jurídico Luján'], ['Ribera & Soto Litigios'],
    ['Abogados del Puerto', 'Puerto Claro'], ['Aldana Corporate Law', 'Fernwick', 'Derecho mercantil'], ['Hawthorne & Pryce Attorneys', 'Larkhaven'], ['Larkhaven Legal Partners', 'Larkhaven'],
    ['Montesclaros Penalistas', 'Derecho penal'], ['Bufete Ochoa Lizárraga'], ['Casa Jurídica Tres Puentes', 'Tres Puentes'], ['Derecho Claro'], ['Zubiría Propiedad Intelectual', 'Propiedad intelectual'],
    ['Estudio Fuenmayor Hermanos'], ['Peñalver Laboralistas', 'Derecho laboral'], ['Bufete Santillana'], ['Defensa Ciudadana Robledal', 'Robledal', 'Derecho penal'], ['Arce & Vidaurre Arbitraje', 'Arbitraje'],
    ['Tilos Abogadas', 'Valdeluna'], ['Bufete Internacional de Comercio, Aduanas y Transporte Marítimo Echegaray', 'Puerto Claro'], ['Sereno Migración y Visas', 'Migración'],
    ['Nexo Tributario', 'Derecho tributario'], ['Gallardo Rueda Inmobiliario', 'Derecho inmobiliario'], ['Ashdown Immigration Law', 'Oakhollow', 'Migración'], ['Bufete Carvajal e Hijas'],
  ],
  notary_office: [
    ['Notaría Primera de Valdeluna', 'Valdeluna'], ['Notaría Salinas'], ['Notaría Segunda de Puerto Claro', 'Puerto Claro'], ['Notaría Quiñones Mora'],
    ['Notaría del Mercado'], ['Notaría Belmonte'], ['Notaría Tercera de Alcorada', 'Alcorada'], ['Notaría Ugarte'], ['Notaría Las Velas', 'Las Velas'],
    ['Notaría Cienfuegos'], ['Notaría Valverde de la Torre y Sotomayor'], ['Larkhaven Notary Office', 'Larkhaven'], ['Notaría Robledal', 'Robledal'],
    ['Notaría Central de Trigaleda', 'Trigaleda'], ['Notaría Amaya Rosales'],
  ],
  translation_company: [
    ['Puente Traducciones', 'Tres Puentes'], ['Lingua Clara'], ['Palabra Exacta'], ['Traductores Jurados Armendáriz', 'Traducción jurada'], ['Babel y Compañía'],
    ['Two Shores Translations', 'Larkhaven'], ['Fernwick Language Services', 'Fernwick'], ['Letra Fiel'], ['Voces del Sur Interpretación', 'Interpretación'],
    ['Traducciones Belaúnde'], ['Meridiano Idiomas'], ['Sworn & True Translations', 'Oakhollow'], ['Tinta Bilingüe'],
  ],
};

/** Professionals who work on their own. */
export const ON_THEIR_OWN: [name: string, profession: (typeof PROFESSIONS)[Kind]][] = [
  ['María Fernanda de la Concepción Villaseñor y Olivares', 'lawyer'], ['Gaspar Ledesma', 'lawyer'], ['Ruth Whitlock', 'translator'], ['Amparo Escalante Ríos', 'notary'], ['Bruno Lizárraga', 'translator'],
  ['Jimena Urrutia Peña', 'lawyer'],
];

/** Offered by the marketplace itself, without a firm. */
export const OWN_SERVICES: [name: string, price: number][] = [['Orientación jurídica gratuita', 0], ['Verificación de documentos', 12]];
