# sounds(TARGET): adds a target that renders all short sounds, in `assets` of the build folder. Sounds with the same
# name in the project's `assets` replace them. Music takes longer to render, so it's stored in assets/sounds.
function(sounds target)
  set(scripts ${PROJECT_SOURCE_DIR}/tools/sounds)
  set(tables ${PROJECT_SOURCE_DIR}/assets/effects)
  set(made ${PROJECT_BINARY_DIR}/assets)
  set(assets ${PROJECT_SOURCE_DIR}/assets)
  file(GLOB replaced RELATIVE ${assets} CONFIGURE_DEPENDS ${assets}/SkillSounds/* ${assets}/BuffSounds/*
       ${assets}/sounds/*/*)
  list(TRANSFORM replaced PREPEND ${made}/)
  add_custom_command(
    OUTPUT ${made}/sounds.made
    COMMAND ${CMAKE_COMMAND} -E rm -rf ${made}/sounds ${made}/SkillSounds ${made}/BuffSounds
    COMMAND Python3::Interpreter -B ${scripts}/effects.py ${made}
    COMMAND ${CMAKE_COMMAND} -E rm -f ${made}/sounds.made ${replaced}
    COMMAND ${CMAKE_COMMAND} -E touch ${made}/sounds.made
    DEPENDS ${scripts}/effects.py ${scripts}/instruments.py ${scripts}/track.py
            ${tables}/classes.csv ${tables}/buffs.csv ${PROJECT_SOURCE_DIR}/tools/effects/layouts.py
    COMMENT "Rendering sounds"
    VERBATIM)
  add_custom_target(${target} ALL DEPENDS ${made}/sounds.made)
endfunction()
