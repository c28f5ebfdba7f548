/** What a firm is called, and the city of its main office when its name tells. */
export const FIRMS: Record<'law_firm' | 'notary_office' | 'translation_company', [name: string, city?: string][]> = {
  law_firm: [
    ['Bufete Arriaga y Montalvo', 'Valdeluna'], ['Despacho Echeverría Villaseñor Internacional'], ['Cordillera Legal', 'Sotoventura'], ['Quintanilla Asociados'],
    ['Salvatierra & Ponce Abogados'], ['Mirador Jurídico', 'Alcorada'], ['Olivares Peña Consultores Legales'], ['Barrientos Santamaría'], ['Toga Norte'],
    ['Galarza, Iturbe y Compañía'], ['Faro Abogados de Familia', 'Las Velas'], ['Bufete Villarroel'], ['Estudio Jurídico Luján'], ['Ribera & Soto Litigios'],
    ['Abogados del Puerto', 'Puerto Claro'], ['Aldana Corporate Law', 'Fernwick'], ['Hawthorne & Pryce Attorneys', 'Larkhaven'], ['Larkhaven Legal Partners', 'Larkhaven'],
    ['Montesclaros Penalistas'], ['Bufete Ochoa Lizárraga'], ['Casa Jurídica Tres Puentes', 'Tres Puentes'], ['Derecho Claro'], ['Zubiría Propiedad Intelectual'],
    ['Estudio Fuenmayor Hermanos'], ['Peñalver Laboralistas'], ['Bufete Santillana'], ['Defensa Ciudadana Robledal', 'Robledal'], ['Arce & Vidaurre Arbitraje'],
    ['Tilos Abogadas', 'Valdeluna'], ['Bufete Internacional de Comercio, Aduanas y Transporte Marítimo Echegaray', 'Puerto Claro'], ['Sereno Migración y Visas'],
    ['Nexo Tributario'], ['Gallardo Rueda Inmobiliario'], ['Ashdown Immigration Law', 'Oakhollow'], ['Bufete Carvajal e Hijas'],
  ],
  notary_office: [
    ['Notaría Primera de Valdeluna', 'Valdeluna'], ['Notaría Salinas'], ['Notaría Segunda de Puerto Claro', 'Puerto Claro'], ['Notaría Quiñones Mora'],
    ['Notaría del Mercado'], ['Notaría Belmonte'], ['Notaría Tercera de Alcorada', 'Alcorada'], ['Notaría Ugarte'], ['Notaría Las Velas', 'Las Velas'],
    ['Notaría Cienfuegos'], ['Notaría Valverde de la Torre y Sotomayor'], ['Larkhaven Notary Office', 'Larkhaven'], ['Notaría Robledal', 'Robledal'],
    ['Notaría Central de Trigaleda', 'Trigaleda'], ['Notaría Amaya Rosales'],
  ],
  translation_company: [
    ['Puente Traducciones', 'Tres Puentes'], ['Lingua Clara'], ['Palabra Exacta'], ['Traductores Jurados Armendáriz'], ['Babel y Compañía'],
    ['Two Shores Translations', 'Larkhaven'], ['Fernwick Language Services', 'Fernwick'], ['Letra Fiel'], ['Voces del Sur Interpretación'],
    ['Traducciones Belaúnde'], ['Meridiano Idiomas'], ['Sworn & True Translations', 'Oakhollow'], ['Tinta Bilingüe'],
  ],
};
