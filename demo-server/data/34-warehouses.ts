/*
 * Creates the stock locations, then a warehouse for each of the two companies with its picking
 * types. A picking type stores the ids of a source and a destination, so the locations come first.
 */
import { companyRef } from '../areas/trade/company.ts';
import { add, type Seed } from '../seed.ts';

export default ((env) => {
  const place = (key: string, name: string, usage: string) =>
    add(env, 'stock.location', { name, usage }, `location.${key}`);
  const vendors = place('vendors', 'Proveedores', 'supplier');
  const customers = place('customers', 'Clientes', 'customer');
  const stock = place('stock', 'Bodega/Existencias', 'internal');
  const desk = place('desk', 'Bodega/Recepción', 'internal');
  const branch = place('branch', 'Propiedades/Existencias', 'internal');
  place('transit', 'En tránsito', 'transit');
  place('inventory', 'Ajustes de inventario', 'inventory');

  // Creates the warehouse once and returns a function that adds picking types to it. The inner
  // name is the picking type's and hides the warehouse's. With 'BOD' and 'ENT' the prefix is
  // 'BOD/ENT/'.
  const warehouse = (name: string, short: string, company_id: number) => {
    const warehouse_id = add(env, 'stock.warehouse', { name, company_id });
    return (name: string, code: string, series: string, from: number, to: number) => {
      const places = { default_location_src_id: from, default_location_dest_id: to };
      const values = { name, code, warehouse_id, prefix: `${short}/${series}/`, ...places };
      add(env, 'stock.picking.type', values, companyRef(`picking_type.${code}`, company_id));
    };
  };
  // the app knows two types by their ids: receipts are 1, deliveries 4
  const main = warehouse('Bodega', 'BOD', env.ref('base.main_company'));
  // The calls run in the order of the ids: this one has to stay first and the one for 'Entregas'
  // fourth. New types belong after them.
  main('Recepciones', 'incoming', 'ENT', vendors, stock);
  main('Empaquetado', 'internal', 'EMP', desk, desk);
  main('Recolección', 'internal', 'REC', stock, desk);
  main('Entregas', 'outgoing', 'SAL', stock, customers);
  main('Transferencias internas', 'internal', 'INT', stock, desk);
  // Comes after the main warehouse so that its types take later ids. Goods go straight to the
  // branch's stock here, with no desk between.
  const second = warehouse('Propiedades', 'PRO', env.ref('company.properties'));
  second('Recepciones de Propiedades', 'incoming', 'ENT', vendors, branch);
  second('Entregas de Propiedades', 'outgoing', 'SAL', branch, customers);
}) satisfies Seed;
