# art_sheets(TARGET): a target that keeps a sheet for each folder of assets/art/ in assets/sheets/ of the build.
# A sheet is made anew when one of its drawings changed, came or went. Sprites are named by their path below
# assets/art/, such as "ui/button/primary".
function(art_sheets target)
  set(art ${PROJECT_SOURCE_DIR}/assets/art)
  set(sheets ${PROJECT_BINARY_DIR}/assets/sheets)
  file(MAKE_DIRECTORY ${sheets})
  file(GLOB folders CONFIGURE_DEPENDS LIST_DIRECTORIES true RELATIVE ${art} ${art}/*)
  foreach(folder ${folders})
    file(GLOB_RECURSE drawings CONFIGURE_DEPENDS RELATIVE ${art} ${art}/${folder}/*.svg)
    if(NOT drawings)
      continue()
    endif()
    list(TRANSFORM drawings PREPEND ${art}/ OUTPUT_VARIABLE sources)
    add_custom_command(
      OUTPUT ${sheets}/${folder}.json
      COMMAND sheets ${sheets}/${folder} ${drawings}
      WORKING_DIRECTORY ${art}
      DEPENDS sheets ${sources}
      COMMENT "Drawing the ${folder} sheet"
      VERBATIM)
    list(APPEND made ${sheets}/${folder}.json)
  endforeach()
  add_custom_target(${target} ALL DEPENDS ${made})
endfunction()
