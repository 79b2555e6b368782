/** The package's main file cannot be imported by Node; the module beside it can, but comes without types. */
declare module 'maxrects-packer/dist/maxrects-packer.mjs' {
  export * from 'maxrects-packer/dist/index';
}
