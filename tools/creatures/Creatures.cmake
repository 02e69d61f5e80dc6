# Everything that shows creatures is generated from the drawings in assets/art/creatures, by the scripts in this folder.
#
# creatures(TARGET COMPOSED): adds a target that generates the mixer's data, the typical creatures and the accessories,
# in assets of the build folder. COMPOSED is the folder for drawings of whole creatures, which art_sheets() packs. The
# file COMPOSED/made is touched whenever they are drawn.
function(creatures target composed)
  set(scripts ${PROJECT_SOURCE_DIR}/tools/creatures)
  set(content ${PROJECT_SOURCE_DIR}/tools/content)
  set(art ${PROJECT_SOURCE_DIR}/assets/art/creatures)
  set(made ${PROJECT_BINARY_DIR}/assets)
  set(stuff ${made}/vexo-2d-v3-stuff)
  set(joints ${art}/bodies.json ${scripts}/art.py ${scripts}/rig.py)
  set(parts ${art}/parts.json ${PROJECT_SOURCE_DIR}/assets/configs/parts.json ${joints})
  set(coats ${art}/coats.json ${scripts}/coats.py)
  file(GLOB_RECURSE drawings CONFIGURE_DEPENDS RELATIVE ${art} ${art}/*.svg)
  list(TRANSFORM drawings PREPEND ${art}/ OUTPUT_VARIABLE sources)
  file(GLOB emblems ${art}/../items/*.svg ${art}/../cards/class/*.svg)

  # make(FILE COMMENT COMMAND command... DEPENDS file...): adds a rule that generates FILE.
  set(files)
  macro(make file comment)
    get_filename_component(folder ${file} DIRECTORY)
    file(MAKE_DIRECTORY ${folder})
    add_custom_command(OUTPUT ${file} ${ARGN} COMMENT ${comment} VERBATIM)
    list(APPEND files ${file})
  endmacro()

  make(${composed}/made "Drawing whole creatures and items"
       COMMAND Python3::Interpreter -B ${scripts}/compose.py ${composed}
       COMMAND Python3::Interpreter -B ${content}/treasures.py ${composed}
       COMMAND ${CMAKE_COMMAND} -E touch ${composed}/made
       DEPENDS ${scripts}/compose.py ${content}/figures.py ${content}/treasures.py ${emblems} ${parts} ${coats} ${sources} ${PROJECT_SOURCE_DIR}/assets/style/style.json)

  set(pages ${stuff}/atlas-single/vexo-2d-v3-stuff.atlas)
  set(half_pages ${stuff}/atlas-single@x1/vexo-2d-v3-stuff.atlas)
  make(${pages} "Drawing the pieces of creatures"
       COMMAND sheets ${pages} ${art} ${drawings}
       DEPENDS sheets ${sources})
  make(${half_pages} "Drawing the pieces of creatures at half the size"
       COMMAND sheets --half ${half_pages} ${art} ${drawings}
       DEPENDS sheets ${sources})
  make(${made}/sheets/creatures.atlas "Drawing the creatures sheet"
       COMMAND sheets ${made}/sheets/creatures.atlas ${composed}/creatures .
       DEPENDS sheets ${composed}/made)
  make(${made}/sheets/stickers.json "Drawing stickers"
       COMMAND Python3::Interpreter -B ${scripts}/stickers.py ${composed}/stickers
       COMMAND sheets ${made}/sheets/stickers.json ${composed} stickers
       DEPENDS sheets ${scripts}/stickers.py ${composed}/made)
  make(${made}/accessory/accessories.atlas "Drawing the accessories sheet"
       COMMAND sheets ${made}/accessory/accessories.atlas ${art} accessory
       DEPENDS sheets ${sources})

  make(${stuff}/vexo-2d-v3-stuff-genes.json "Writing creature colours"
       COMMAND Python3::Interpreter -B ${scripts}/coats.py ${stuff}
       DEPENDS ${parts} ${coats})
  make(${stuff}/vexo-2d-v3-stuff-animations.json "Writing creature animations"
       COMMAND Python3::Interpreter -B ${scripts}/creature.py ${stuff}/vexo-2d-v3-stuff-animations.json
       DEPENDS ${scripts}/creature.py ${scripts}/motion.py ${joints})
  make(${stuff}/vexo-2d-v3-stuff-samples.json "Writing creature skeletons"
       COMMAND Python3::Interpreter -B ${scripts}/skeletons.py ${made}
       DEPENDS ${scripts}/skeletons.py ${scripts}/attachments.py ${parts} ${coats} ${pages}
               ${made}/sheets/creatures.atlas ${stuff}/vexo-2d-v3-stuff-animations.json)
  add_custom_target(${target} ALL DEPENDS ${files})
endfunction()
