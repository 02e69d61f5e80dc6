# art_sheets(TARGET COMPOSED FOLDER...): adds a target that packs each folder of assets/art into a sprite sheet, in
# assets/sheets of the build folder. A sheet is packed again if one of its drawings was changed, added or removed.
# Sprites are named by their path in assets/art, such as "ui/button/primary".
#
# `creatures` is left out, because Creatures.cmake packs it. COMPOSED has the drawings that the build generates. Those
# in its FOLDERs go into the sheets of the same name.
function(art_sheets target composed)
  set(art ${PROJECT_SOURCE_DIR}/assets/art)
  set(sheets ${PROJECT_BINARY_DIR}/assets/sheets)
  file(MAKE_DIRECTORY ${sheets})
  file(GLOB folders CONFIGURE_DEPENDS LIST_DIRECTORIES true RELATIVE ${art} ${art}/*)
  list(REMOVE_ITEM folders creatures)
  foreach(folder ${folders})
    file(GLOB_RECURSE drawings CONFIGURE_DEPENDS RELATIVE ${art} ${art}/${folder}/*.svg)
    if(NOT drawings)
      continue()
    endif()
    list(TRANSFORM drawings PREPEND ${art}/ OUTPUT_VARIABLE sources)
    if(folder IN_LIST ARGN)
      list(APPEND drawings ${composed} ${folder})
      list(APPEND sources ${composed}/made)
    endif()
    add_custom_command(
      OUTPUT ${sheets}/${folder}.json
      COMMAND sheets ${sheets}/${folder}.json ${art} ${drawings}
      DEPENDS sheets ${sources}
      COMMENT "Drawing the ${folder} sheet"
      VERBATIM)
    list(APPEND made ${sheets}/${folder}.json)
  endforeach()
  add_custom_target(${target} ALL DEPENDS ${made})
endfunction()
