# sounds(TARGET): a target that keeps all short sounds in assets/ of the build. Music takes longer to make and lies in
# assets/sounds.
function(sounds target)
  set(scripts ${PROJECT_SOURCE_DIR}/tools/sounds)
  set(tables ${PROJECT_SOURCE_DIR}/assets/effects)
  set(made ${PROJECT_BINARY_DIR}/assets)
  add_custom_command(
    OUTPUT ${made}/sounds.made
    COMMAND ${CMAKE_COMMAND} -E rm -rf ${made}/sounds ${made}/SkillSounds ${made}/BuffSounds
    COMMAND Python3::Interpreter -B ${scripts}/effects.py ${made}
    COMMAND ${CMAKE_COMMAND} -E touch ${made}/sounds.made
    DEPENDS ${scripts}/effects.py ${scripts}/instruments.py ${scripts}/track.py
            ${tables}/classes.csv ${tables}/buffs.csv ${PROJECT_SOURCE_DIR}/tools/effects/layouts.py
    COMMENT "Making sounds"
    VERBATIM)
  add_custom_target(${target} ALL DEPENDS ${made}/sounds.made)
endfunction()
