#same "Custom/Texture Splatting Palette"
