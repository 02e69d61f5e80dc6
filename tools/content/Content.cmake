# content_pack(TARGET NAME): adds a target that generates the content pack NAME in `content` of the build folder, where
# the practice server finds it. The pack's pictures are drawn from the same pieces as creatures.
function(content_pack target name)
  set(scripts ${PROJECT_SOURCE_DIR}/tools/content)
  set(drawn ${PROJECT_BINARY_DIR}/pack)
  set(pack ${PROJECT_BINARY_DIR}/content/${name})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/assets/art/creatures/*
       ${PROJECT_SOURCE_DIR}/tools/creatures/*.py ${scripts}/*.py ${scripts}/*.csv)
  set(commands)
  foreach(sheet card-base-v2 ui battle-field)
    list(APPEND commands COMMAND sheets ${drawn}/${sheet}.json ${drawn}/${sheet} .)
  endforeach()
  foreach(number RANGE 1 14)
    list(APPEND figures slime-s${number})
  endforeach()
  foreach(figure ${figures} soul last-stand)
    list(APPEND commands COMMAND sheets ${drawn}/${figure}.atlas ${drawn}/figures/${figure} .)
  endforeach()
  add_custom_command(
    OUTPUT ${pack}/StandaloneLinux64/catalog.json
    COMMAND Python3::Interpreter -B ${scripts}/draw.py ${drawn}
    ${commands}
    COMMAND Python3::Interpreter -B ${scripts}/pack.py ${drawn} ${pack}
    DEPENDS sheets ${sources} ${PROJECT_SOURCE_DIR}/assets/content/catalog.json
            ${PROJECT_SOURCE_DIR}/assets/configs/card-abilities.json
            ${PROJECT_SOURCE_DIR}/assets/configs/card-abilities-slime.json
    COMMENT "Creating the content pack"
    VERBATIM)
  add_custom_target(${target} ALL DEPENDS ${pack}/StandaloneLinux64/catalog.json)
endfunction()

# countries(TARGET): adds a target that generates the table of country names, in `assets` of the build folder.
function(countries target)
  set(script ${PROJECT_SOURCE_DIR}/tools/content/countries.py)
  set(made ${PROJECT_BINARY_DIR}/assets/locale)
  file(MAKE_DIRECTORY ${made})
  # This is Debian's own Python, which has the ICU package. CMake may have found another one.
  add_custom_command(
    OUTPUT ${made}/countries.csv
    COMMAND /usr/bin/python3 -B ${script} ${made}/countries.csv
    DEPENDS ${script} ${PROJECT_SOURCE_DIR}/assets/configs/countries.csv
    COMMENT "Writing country names"
    VERBATIM)
  add_custom_target(${target} ALL DEPENDS ${made}/countries.csv)
endfunction()
