# art_sheets(TARGET COMPOSED FOLDER...): a target that keeps a sheet for each folder of assets/art/ in assets/sheets/ of
# the build. A sheet is made anew when one of its drawings changed, came or went. Sprites are named by their path below
# assets/art/, such as "ui/button/primary".
#
# Creatures have sheets of their own. Drawings that the build composed from them lie in the named FOLDERs of COMPOSED
# and join those of assets/art/.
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
