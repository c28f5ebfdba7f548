/*
 * Holds the texts of the demo wall as compact tuples, along with two lists of labels. An author is
 * given only as a kind of firm or as 'client', so no post names the firm that wrote it. Threads
 * are encoded by order and prefix: in the first post an unmarked question is followed by a ">"
 * answer and a ">>" reply to that, and the next unmarked comment starts afresh. Moving a marked
 * comment therefore changes what it answers. Posts carry no dates, only their place in the list,
 * and some texts contain HTML, so "<" and "&" are not plain characters there.
 */
import type { Kind } from './firms.ts';

/**
 * Who writes (a client, or somebody of a firm), what, the comments (">" answers the one before, ">>" answers an answer),
 * and the pictures.
 */
export type PostText = [by: Kind | 'client', text: string, comments?: string[], pictures?: string[]];

/** Newest first. */
export const POSTS: PostText[] = [
  [
    'law_firm',
    'El jueves abrimos la sala de lectura: consultas gratuitas sobre arrendamientos, sin cita, de 10 a 13 h.',
    [
      '¿También para contratos de local comercial?',
      '>Sí, traiga una copia del contrato y lo vemos juntos.',
      '>>Perfecto, allí estaré.',
      'Gracias por hacerlo abierto a todos.',
      '¿Hay acceso para silla de ruedas?',
      '>Sí, por la puerta del patio.',
    ],
    ['reading', 'square'],
  ],
  [
    'client',
    'Después de tres meses por fin tengo las escrituras de mi casa. Gracias a quienes me recomendaron pedir varias ofertas aquí antes de decidir.',
    [
      '¡Felicidades! ¿Cuántas ofertas recibió?',
      '>Cinco, y la diferencia entre la más cara y la más barata era del doble.',
      'Qué buena noticia, Valentina.',
    ],
    ['harbour'],
  ],
  [
    'notary_office',
    'Recordatorio: desde el lunes los poderes para trámites bancarios necesitan el número de cuenta completo. Así evita volver por una línea que falta.',
    ['¿Sirven los poderes que ya están firmados?', '>Sí, los anteriores siguen siendo válidos.'],
  ],
  [
    'translation_company',
    '<b>Tres errores que vemos cada semana</b> en certificados traducidos:<ul><li>fechas con el día y el mes cambiados</li><li>apellidos sin tilde, distintos del pasaporte</li><li>sellos que nadie tradujo</li></ul>Un consulado devuelve el expediente por cualquiera de los tres.',
    ['Me pasó con el apellido. Seis semanas perdidas.', 'Muy útil, lo comparto con mi hermana.'],
  ],
  [
    'law_firm',
    '¿Le piden firmar un finiquito el mismo día del despido? Puede llevárselo, leerlo con calma y firmar después. Nadie pierde un derecho por pensarlo una noche.',
    [
      'Ojalá lo hubiera sabido el año pasado.',
      '¿Y si me dicen que es "ahora o nunca"?',
      '>Pídalo por escrito. Casi siempre cambia el tono.',
      'Excelente consejo.',
    ],
  ],
  [
    'client',
    '¿Alguien ha constituido una empresa familiar con socios en dos países? Busco experiencias antes de publicar mi solicitud.',
    [
      'Nosotros lo hicimos en 2023. Lo más lento fueron las apostillas.',
      '>¿Cuánto tardaron en total?',
      '>>Unas siete semanas.',
      'Pregunte también por el régimen fiscal de los dividendos, no solo por la constitución.',
    ],
  ],
  [
    'law_firm',
    'Hoy se incorporaron dos abogadas a nuestro equipo de familia. Una habla lengua de señas: atendemos consultas sin intérprete los martes y viernes.',
    ['¡Qué maravilla!', 'Esto hace falta en todas las oficinas.', 'Bienvenidas.'],
    ['team'],
  ],
  [
    'notary_office',
    'Testamento en cinco preguntas: quién, qué, a quién, con qué condición y quién lo cumple. Si puede responderlas en una hoja, la mitad del trabajo está hecha.',
    ['La quinta siempre se olvida.'],
    ['desk'],
  ],
  [
    'translation_company',
    'We now deliver sworn translations with a digital seal. Courts in Northmark and Costa Alta accept them without a paper copy.',
    ['Does the university accept them as well?', '>Most do. Send us the form and we will check for you.'],
  ],
  [
    'law_firm',
    'Ganamos en segunda instancia el caso de las vecinas de la calle Olmos: la inmobiliaria debe devolver 41 depósitos de garantía con intereses.',
    [
      'Gran trabajo, enhorabuena.',
      '¿La sentencia es pública?',
      '>Lo será cuando quede firme. La compartiremos aquí.',
      'Mi depósito era uno de los 41. Gracias de corazón.',
      'Esto sienta un precedente.',
    ],
  ],
  [
    'client',
    'Consejo de alguien que ya pasó por una herencia complicada: hagan un inventario con fotos el primer día, antes de que nadie se lleve "un recuerdo".',
    ['Tan cierto que duele.', 'Y una copia para cada heredero.'],
  ],
  [
    'law_firm',
    'Mañana, charla abierta en la biblioteca municipal: cómo leer un contrato de trabajo en veinte minutos. Traiga el suyo, tapando su nombre.',
    ['¿Se podrá ver después en video?', '>Esta vez no, pero publicaremos las láminas.'],
    ['talk'],
  ],
  [
    'notary_office',
    'Firmamos en hospitales y en casa cuando alguien no puede moverse. Basta una llamada el día anterior.',
    ['Vinieron a ver a mi padre el mes pasado. Muy humanos.'],
  ],
  [
    'law_firm',
    'Pregunta de la semana: «¿Me pueden subir el arriendo a mitad de contrato?» Respuesta corta: solo si el contrato lo dice, y entonces como lo dice.',
    [
      '¿Y si el contrato es verbal?',
      '>Vale igual, pero cuesta más probarlo. Guarde los recibos.',
      'Gracias, justo lo que buscaba.',
    ],
  ],
  [
    'translation_company',
    'Ayer interpretamos once horas seguidas en una audiencia con cuatro idiomas. Hoy, silencio y té.',
    ['Merecido descanso.', 'Son el oído de todos los demás.'],
  ],
  [
    'client',
    'Publiqué una solicitud el lunes y el miércoles ya tenía abogada para la custodia compartida. Me explicó todo sin una palabra rara.',
    ['Me alegro mucho. Ánimo.', '¿Puede recomendarme su nombre por mensaje?'],
  ],
  [
    'law_firm',
    'Si vende por internet desde su casa también tiene que dar factura. Preparamos una guía de dos páginas; pídala en los comentarios y se la enviamos.',
    ['La quiero, por favor.', 'Yo también.', '¡Me la apunto!', '>Enviada a las tres.', 'Llegó. Clarísima.'],
    ['desk'],
  ],
  [
    'notary_office',
    'Nuestro archivo cumple 120 años. El documento más antiguo: la venta de una mula «mansa y de buen andar». El más reciente: una marca de helados.',
    ['¡Quiero ver el de la mula!', '>El sábado hay puertas abiertas.', 'Qué tesoro.'],
    ['reading', 'certificate'],
  ],
  [
    'law_firm',
    'A quienes nos escriben de madrugada: leemos todo, respondemos desde las ocho. Si es una detención, llame; para eso el teléfono no duerme.',
    ['Buen límite y buen servicio.'],
  ],
  [
    'client',
    'Mi vecino construyó una terraza que da a mi dormitorio. ¿Hablo con él, con el administrador o directamente con un abogado?',
    [
      'Primero un café. En serio, funciona más de lo que parece.',
      'Pida en el municipio si tiene permiso de obra.',
      '>Lo hice hoy: no tenía.',
      'Una carta de un abogado suele bastar.',
    ],
  ],
  [
    'law_firm',
    'Estrenamos oficina frente al puerto. Hay sillas para quienes esperan y un rincón con cuentos para quienes esperan con niños.',
    ['Se ve preciosa.', 'El rincón de cuentos me ganó.'],
    ['harbour'],
  ],
  [
    'translation_company',
    '¿Partida de nacimiento para la visa de estudios? Pídala nueva: muchas universidades no aceptan copias de más de seis meses.',
    ['¿También las notas del colegio?', '>No, esas no caducan.'],
  ],
  [
    'law_firm',
    'Small print, big difference: "may" and "shall" are not the same word. We read leases for newcomers every Wednesday, free of charge.',
    ['This saved me last year. Thank you.'],
  ],
  [
    'notary_office',
    'Este viernes cerramos a las 13 h por inventario. Las firmas programadas para la tarde pasan al lunes; ya hemos llamado a todos.',
    [],
  ],
  [
    'client',
    '¿Vale la pena registrar el nombre de un food truck? Es solo un fin de semana al mes.',
    [
      'Sí. Mi prima perdió el suyo por cuarenta dólares.',
      'El registro tarda, pero la solicitud ya protege.',
      '>No lo sabía, gracias.',
    ],
  ],
  [
    'law_firm',
    'Esta mañana acompañamos a doce estudiantes a su primera audiencia. Salieron con más preguntas que respuestas: buena señal.',
    ['Así empecé yo.', 'Gracias por recibirlos.'],
    ['talk'],
  ],
  [
    'law_firm',
    'Un acuerdo firmado hoy vale más que una sentencia dentro de cuatro años. No siempre, pero casi siempre. Pregunte por la mediación antes de demandar.',
    [
      'Confirmo: nos ahorró dos años.',
      '¿Y si la otra parte no quiere sentarse?',
      '>Se intenta por escrito. Si no, el juez verá que tú lo propusiste.',
    ],
  ],
  [
    'translation_company',
    'Palabra del día: <i>escrow</i>. No es «depósito» ni «fianza», aunque a veces haga de las dos cosas. Por eso existimos.',
    ['Me encantan estas.', 'Mañana, «trust», por favor.'],
  ],
  [
    'client',
    'Gracias a la notaría que ayer se quedó abierta hasta las ocho para que mi madre pudiera firmar. Hay oficios que se hacen con el corazón.',
    ['Un gusto. Saludos a su mamá.'],
  ],
  [
    'notary_office',
    'Antes de comprar un terreno, pida tres papeles: certificado de gravámenes, línea de fábrica e impuesto al día. Si falta uno, falta una explicación.',
    ['Lo guardo.', '¿Cuánto cuesta el certificado?', '>Unos pocos dólares, y se pide en línea.'],
    ['desk'],
  ],
  [
    'law_firm',
    'Lista de documentos para la primera consulta de divorcio: partidas, cuentas, escrituras y una libreta. La libreta es para anotar lo que de verdad importa.',
    ['Qué forma tan amable de decirlo.'],
  ],
  [
    'law_firm',
    'Buscamos practicante con ganas de aprender derecho ambiental. Pagamos las prácticas, como debe ser.',
    ['¿Se puede a media jornada?', '>Sí, lo hablamos.', 'Bravo por lo de pagar.', 'Enviado mi currículum.'],
  ],
  [
    'client',
    '¿Cuánto tarda una apostilla en estas fechas? Viajo el día 20.',
    ['Dos días hábiles la semana pasada.', 'Pida cita ya, diciembre se llena.'],
  ],
  [
    'translation_company',
    'Our team grew: French and Portuguese are now in-house. Same price, one pair of eyes more.',
    ['Congratulations!'],
    ['team'],
  ],
  [
    'law_firm',
    'Protección de datos para la tienda de la esquina: si apunta teléfonos de clientes en un cuaderno, ese cuaderno también cuenta. Guárdelo bajo llave.',
    ['Nunca lo había pensado.', 'Mi cuaderno acaba de mudarse a un cajón.'],
  ],
  [
    'notary_office',
    'Hoy certificamos la firma de una novela, un pacto entre hermanas y un récord de dominó. Nadie diga que este trabajo es aburrido.',
    ['¿Cuántas fichas?', '>4.812, en pie hasta que llegó el gato.', 'Jajaja.'],
    ['certificate'],
  ],
  [
    'law_firm',
    'Si su vuelo se canceló, guarde la tarjeta de embarque y los recibos de la comida. Con eso y una carta, siete de cada diez aerolíneas pagan.',
    [
      '¿Cuánto tiempo tengo para reclamar?',
      '>Depende del país; mejor antes de seis meses.',
      'A mí me pagaron el hotel.',
    ],
  ],
  ['client', 'Necesitaba una traducción jurada para ayer. La tuve para hoy. Casi.', ['Ese «casi» es nuestro orgullo.']],
  [
    'law_firm',
    'El sábado estaremos en la plaza con el consultorio jurídico. Quince minutos por persona, cero dólares, mucho café.',
    ['¿A qué hora empieza?', '>A las nueve, hasta que se acabe el café.', 'El año pasado me ayudaron con una multa.'],
    ['square'],
  ],
  [
    'law_firm',
    'Un testamento no es para mayores: es para quien tiene a alguien. Revisamos los ya firmados sin costo durante todo el mes.',
    ['Buena campaña.'],
  ],
  [
    'translation_company',
    'Si su contrato dice «el texto en inglés prevalece», pida la traducción antes de firmar, no después.',
    ['Debería estar en letras grandes.'],
  ],
  [
    'client',
    'Abrí mi panadería hoy. El contrato del local, los permisos y la marca los resolví con gente de esta red. El primer pan va por ustedes.',
    [
      '¡Enhorabuena! ¿Dónde queda?',
      '>En la calle Olmos, junto a la farmacia.',
      'Pasaremos por pan de anís.',
      'Qué alegría, Joaquín.',
      'Mucho éxito.',
    ],
    ['square', 'team'],
  ],
  [
    'notary_office',
    'Para las firmas con menores de edad deben venir el padre y la madre, o uno con el permiso del otro. Nos evita a todos una mañana triste.',
    [],
  ],
  [
    'law_firm',
    'Publicamos nuestro informe anual de casos gratuitos: 63 familias, 9 asociaciones de vecinos y un club de ajedrez.',
    ['¿Qué le pasó al club de ajedrez?', '>Querían quitarles el salón. Tablas, y se quedan.', 'Excelente trabajo.'],
    ['certificate'],
  ],
  [
    'law_firm',
    'Consejo para autónomos: el presupuesto aceptado por mensaje también es un contrato. Escriba precio, plazo y qué no está incluido.',
    ['Lo de «qué no está incluido» es oro.'],
  ],
  [
    'translation_company',
    'Traducir una sentencia de 212 páginas enseña dos cosas: paciencia y sinónimos de «considerando».',
    ['«Habida cuenta», «visto que», «dado que»…', '>Tú has estado allí.'],
  ],
  [
    'client',
    '¿Alguna abogada que atienda los sábados en Sotoventura? Trabajo de lunes a viernes hasta tarde.',
    ['Publique la solicitud con ese detalle, a mí me funcionó.'],
  ],
  [
    'law_firm',
    'Moving here with a job offer? Ask for the contract in a language you read well. It is your right, and a good employer will not mind.',
    ['Good to know, thanks.', 'Does this apply to seasonal work?', '>It does.'],
  ],
  [
    'notary_office',
    'Gracias a las 140 personas que vinieron a las puertas abiertas. El tintero ha sobrevivido.',
    ['Mi hijo quiere ser notario desde el sábado.', 'Gran idea, repitan.'],
    ['reading'],
  ],
  [
    'law_firm',
    'Antes de prestar dinero a un amigo, escriban juntos cuánto, cuándo y qué pasa si no se puede. Las amistades largas tienen papeles cortos.',
    ['Esta frase la enmarco.', '¿Sirve una nota a mano?', '>Sirve, con fecha y dos firmas.'],
  ],
  [
    'law_firm',
    'Terminó el taller de marcas: 18 emprendedoras salieron con su solicitud presentada. La próxima edición, en marzo.',
    ['Yo fui una de las 18. Gracias.', '¿Cómo me apunto a la de marzo?'],
    ['talk', 'team'],
  ],
  [
    'client',
    'Hoy mi abogado me llamó solo para decirme que no había novedades. Parece poco y es muchísimo.',
    ['Anotado para nuestros propios clientes.', 'Así debería ser siempre.'],
  ],
  [
    'translation_company',
    'Horario de verano: entregas hasta las 15 h. Los encargos urgentes siguen siendo urgentes; llámenos.',
    [],
  ],
  [
    'law_firm',
    'Nos preguntan si un audio sirve como prueba. Si participas en la conversación, en general sí. Si lo grabaste escondido detrás de una puerta, hablemos antes.',
    ['Pregunto para un amigo…', '>Eso dicen todos los amigos.'],
  ],
  [
    'notary_office',
    'Nueva sala para videollamadas: si parte de la familia está lejos, puede acompañar la lectura del testamento desde donde esté.',
    ['Nos ayudó muchísimo con mis tías en Larkhaven.'],
    ['desk'],
  ],
  [
    'law_firm',
    'Treinta años de despacho caben en esta mesa. Gracias a quienes se sentaron del otro lado.',
    ['Por treinta más.', 'Yo me senté en 1998. Ganamos.'],
    ['reading'],
  ],
  [
    'client',
    'Mi solicitud recibió siete ofertas en dos días. Elegí la que me hizo más preguntas, no la más barata.',
    ['Buen criterio.'],
  ],
  [
    'translation_company',
    'Bienvenidos a nuestro muro. Aquí contaremos lo que aprendemos entre dos idiomas.',
    ['Les seguimos.'],
  ],
  [
    'law_firm',
    'Primer mensaje en esta red: somos cinco, contestamos el teléfono y nos gustan las preguntas difíciles.',
    ['Bienvenidos.', 'Aquí van unas cuantas.'],
  ],
];

/**
 * The last entry is the catch-all, so a new reason belongs above it if that order is to hold. The
 * array is inferred as string[], which means that a changed or misspelt text is not caught by the
 * compiler wherever it is repeated, unlike the kinds in firms.ts.
 */
export const REASONS = [
  'Contenido ofensivo',
  'Información falsa',
  'Publicidad no deseada',
  'Suplantación de identidad',
  'Datos personales de otra persona',
  'Otro motivo',
];

/**
 * Broad labels without a price or a kind of firm. The export has the same name as the priced table
 * in services.ts but a different shape, an array of strings instead of a record by kind, so a
 * module that needs both has to rename one on import. Nothing in the types links these labels to
 * the specialisations used there.
 */
export const SERVICES = [
  'Asesoría y consultas',
  'Contratos',
  'Juicios y reclamos',
  'Trámites notariales',
  'Traducciones',
];
