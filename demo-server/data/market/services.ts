/*
 * Lists what the demo firms can offer, with a price range and a specialisation for each service.
 * All three tables share the Offer tuple, where the two numbers differ only by position: the lower
 * price comes first, and swapping them would still pass the type check. The general and the
 * English tables are split by kind of firm, while the expert one is a flat list whose
 * specialisations all occur under law_firm. The specialisation is the common thread, written with
 * the same Spanish label in each table.
 */
import type { Kind } from './firms.ts';

/** A service, its price from and to, and the specialisation that it belongs to. */
export type Offer = readonly [name: string, low: number, high: number, field: string];

/**
 * Each kind needs an entry here, or the Record type fails to compile. The last element of an offer
 * is free text to the compiler, yet it has to match letter for letter the specialisations that
 * firms.ts puts after some names: Faro Abogados de Familia tells 'Derecho de familia', and three
 * law firm offers carry exactly that label. A low price may be 0, as in 'Primera consulta' with 0
 * to 40, so a test for truthiness would mistake a free start for a missing price.
 */
export const SERVICES: Record<Kind, readonly Offer[]> = {
  law_firm: [
    ['Constitución de una compañía', 350, 900, 'Derecho mercantil'],
    ['Divorcio de mutuo acuerdo', 280, 650, 'Derecho de familia'],
    ['Juicio de alimentos', 200, 480, 'Derecho de familia'],
    ['Compraventa de una vivienda', 300, 800, 'Derecho inmobiliario'],
    ['Registro de una marca', 250, 540, 'Propiedad intelectual'],
    ['Contrato de arriendo', 60, 150, 'Derecho inmobiliario'],
    ['Demanda por despido', 150, 700, 'Derecho laboral'],
    ['Sucesión y reparto de herencia', 450, 1600, 'Herencias'],
    ['Defensa en juicio penal', 900, 4800, 'Derecho penal'],
    ['Visa de trabajo', 320, 760, 'Migración'],
    ['Declaración anual de impuestos', 90, 260, 'Derecho tributario'],
    ['Revisión de contratos', 80, 300, 'Derecho civil'],
    ['Cobro de deudas', 120, 600, 'Derecho civil'],
    ['Mediación entre vecinos', 70, 180, 'Arbitraje'],
    ['Arbitraje comercial', 1800, 9500, 'Arbitraje'],
    ['Búsqueda previa de marcas', 40, 120, 'Propiedad intelectual'],
    ['Patente de invención', 900, 3200, 'Propiedad intelectual'],
    ['Devolución de impuestos', 60, 240, 'Derecho tributario'],
    ['Residencia permanente', 420, 980, 'Migración'],
    ['Fianza y medidas cautelares', 380, 1100, 'Derecho penal'],
    ['Protección de datos para empresas', 600, 1900, 'Protección de datos'],
    ['Permisos ambientales', 750, 2600, 'Derecho ambiental'],
    ['Reglamento interno de trabajo', 220, 520, 'Derecho laboral'],
    ['Capitulaciones matrimoniales', 150, 380, 'Derecho de familia'],
    ['Primera consulta', 0, 40, 'Derecho civil'],
  ],
  notary_office: [
    ['Poder general', 45, 90, 'Poderes notariales'],
    ['Poder especial para vender un inmueble', 50, 110, 'Poderes notariales'],
    ['Testamento abierto', 180, 420, 'Testamentos'],
    ['Permiso de salida del país para menores', 20, 45, 'Poderes notariales'],
    ['Escritura de compraventa', 220, 950, 'Escrituras públicas'],
    ['Reconocimiento de firmas', 8, 20, 'Legalización de firmas'],
    ['Copia certificada', 4, 12, 'Certificaciones'],
    ['Declaración juramentada', 15, 38, 'Certificaciones'],
    ['Unión de hecho', 60, 140, 'Certificaciones'],
    ['Constitución de hipoteca', 240, 780, 'Escrituras públicas'],
  ],
  translation_company: [
    ['Traducción jurada de un título universitario', 35, 90, 'Traducción jurada'],
    ['Traducción de contratos', 60, 340, 'Traducción jurídica'],
    ['Traducción de partidas de nacimiento', 18, 40, 'Traducción jurada'],
    ['Interpretación en audiencias', 120, 380, 'Interpretación'],
    ['Interpretación simultánea para eventos', 350, 1400, 'Interpretación'],
    ['Apostilla y legalización', 30, 75, 'Apostillas'],
    ['Traducción técnica de patentes', 180, 900, 'Traducción técnica'],
    ['Revisión de textos legales en inglés', 40, 160, 'Traducción jurídica'],
  ],
};

/** Only from firms that are known for it. */
export const EXPERT_SERVICES: readonly Offer[] = [
  ['Adopción nacional e internacional, con acompañamiento hasta la sentencia', 900, 2400, 'Derecho de familia'],
  ['Recurso de casación', 1500, 4200, 'Derecho penal'],
  ['Negociación colectiva', 800, 2900, 'Derecho laboral'],
  ['Registro internacional de marcas', 900, 2600, 'Propiedad intelectual'],
  ['Nacionalidad por residencia', 500, 1200, 'Migración'],
  ['Defensa ante una auditoría fiscal', 700, 3800, 'Derecho tributario'],
  ['Proyecto inmobiliario llave en mano', 2500, 7800, 'Derecho inmobiliario'],
];

/**
 * Only the names are in English; the specialisations stay in Spanish on purpose of matching, so
 * that 'Work visa application' and 'Visa de trabajo' both fall under 'Migración'. Translating a
 * label here would cut the offer off from its Spanish counterparts and from firms such as Ashdown
 * Immigration Law, which is listed with 'Migración'. The ranges are set independently of the
 * Spanish ones: those two visa offers run from 450 to 950 and from 320 to 760. Here too a low
 * price can be 0, in 'First consultation'.
 */
export const ENGLISH_SERVICES: Record<Kind, readonly Offer[]> = {
  law_firm: [
    ['Company formation', 400, 1100, 'Derecho mercantil'],
    ['Work visa application', 450, 950, 'Migración'],
    ['Contract review', 120, 420, 'Derecho civil'],
    ['Trademark registration', 350, 780, 'Propiedad intelectual'],
    ['First consultation', 0, 60, 'Derecho civil'],
    ['Wills and estate planning', 380, 1300, 'Herencias'],
  ],
  notary_office: [
    ['Power of attorney', 40, 95, 'Poderes notariales'],
    ['Certified copy', 6, 15, 'Certificaciones'],
    ['Signature witnessing', 10, 25, 'Legalización de firmas'],
    ['Sworn statement', 20, 45, 'Certificaciones'],
  ],
  translation_company: [
    ['Certified translation of a birth certificate', 25, 50, 'Traducción jurada'],
    ['Court interpreting', 150, 420, 'Interpretación'],
    ['Contract translation', 80, 380, 'Traducción jurídica'],
    ['Apostille service', 35, 85, 'Apostillas'],
    ['Spanish to English website localisation', 220, 1200, 'Traducción técnica'],
  ],
};
