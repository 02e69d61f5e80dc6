# effects(TARGET): adds a target that generates the skill and buff effects and their two sprite sheets, in `assets` of
# the build folder. Their templates, tables and pieces are in assets/effects.
function(effects target)
  set(scripts ${PROJECT_SOURCE_DIR}/tools/effects)
  set(made ${PROJECT_BINARY_DIR}/assets)
  set(drawn ${PROJECT_BINARY_DIR}/drawn-effects) # not in `art`, which is cleared whenever creatures are drawn
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/assets/effects/*)
  file(GLOB by_hand CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/assets/SkillEffects2/*
       ${PROJECT_SOURCE_DIR}/assets/BuffEffects/*)
  list(APPEND sources ${scripts}/drawings.py ${PROJECT_SOURCE_DIR}/tools/content/draw.py
       ${PROJECT_SOURCE_DIR}/tools/creatures/compose.py ${PROJECT_SOURCE_DIR}/tools/creatures/coats.py)
  file(MAKE_DIRECTORY ${made}/sheets)
  add_custom_command(
    OUTPUT ${made}/sheets/skills.json ${made}/sheets/buffs.json
    COMMAND Python3::Interpreter -B ${scripts}/drawings.py ${drawn}
    COMMAND sheets ${made}/sheets/skills.json ${drawn} skills
    COMMAND sheets ${made}/sheets/buffs.json ${drawn} buffs
    DEPENDS sheets ${sources}
    COMMENT "Drawing effects"
    VERBATIM)
  add_custom_command(
    OUTPUT ${drawn}.written
    COMMAND Python3::Interpreter -B ${scripts}/layouts.py ${made}
    COMMAND ${CMAKE_COMMAND} -E touch ${drawn}.written
    DEPENDS ${sources} ${scripts}/layouts.py ${by_hand}
    COMMENT "Writing effects"
    VERBATIM)
  add_custom_target(${target} ALL DEPENDS ${made}/sheets/skills.json ${drawn}.written)
endfunction()
