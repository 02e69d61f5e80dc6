# The code is divided into parts. A part is a folder that is compiled once, as an object library, for all programs. A
# program must link every part that it needs, because object libraries don't bring in each other.

find_package(PkgConfig REQUIRED)

# part(NAME [FOLDER folder] [LIBS library...] [PACKAGES pkg-config-name...]): adds a part with all .cpp files in the
# current folder, or in its subfolder FOLDER.
function(part name)
  cmake_parse_arguments(ARG "" "FOLDER" "LIBS;PACKAGES" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${ARG_FOLDER}/*.cpp)
  if(NOT sources)
    add_library(${name} INTERFACE)
    return()
  endif()
  add_library(${name} OBJECT ${sources})
  target_include_directories(${name} PUBLIC ${PROJECT_SOURCE_DIR}/src)
  target_link_libraries(${name} PUBLIC ${ARG_LIBS})
  foreach(package ${ARG_PACKAGES})
    string(MAKE_C_IDENTIFIER ${package} id)
    if(NOT TARGET PkgConfig::${id})
      pkg_check_modules(${id} REQUIRED IMPORTED_TARGET GLOBAL ${package})
    endif()
    target_link_libraries(${name} PUBLIC PkgConfig::${id})
  endforeach()
endfunction()

# test_in_shards(NAME count): adds the program to CTest as `count` shards, which can run in parallel.
function(test_in_shards name count)
  math(EXPR last "${count} - 1")
  foreach(index RANGE ${last})
    add_test(NAME ${name}_${index} COMMAND ${name})
    set_tests_properties(${name}_${index} PROPERTIES TIMEOUT 600
                         ENVIRONMENT "GTEST_TOTAL_SHARDS=${count};GTEST_SHARD_INDEX=${index}")
  endforeach()
endfunction()

# part_test(NAME [SHARDS count] PARTS part...): adds a test program with all .cpp files in the current folder.
function(part_test name)
  cmake_parse_arguments(ARG "" "SHARDS" "PARTS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
  if(NOT sources)
    return()
  endif()
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE ${ARG_PARTS} project_files GTest::gmock GTest::gtest_main)
  if(ARG_SHARDS)
    test_in_shards(${name} ${ARG_SHARDS})
    return()
  endif()
  add_test(NAME ${name} COMMAND ${name})
  set_tests_properties(${name} PROPERTIES TIMEOUT 600)
endfunction()
