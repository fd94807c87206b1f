find_package(PkgConfig REQUIRED)

# Compiles every .cpp of a folder below src/, its subfolders included, and links the libraries named after it.
#
# An object library, since the linker drops files from a static one that only register a component. A subsystem's own
# libraries are linked to the programs, not to its neighbours, so that their headers stay with the one that wraps them.
function(subsystem folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${folder}/*.cpp)
  if(NOT sources)
    return()
  endif()
  string(REPLACE "/" "_" name ${folder})
  add_library(${name} OBJECT ${sources})
  target_include_directories(${name} PRIVATE ${PROJECT_SOURCE_DIR}/src)
  set_property(GLOBAL APPEND PROPERTY SUBSYSTEMS ${name})
  foreach(library ${ARGN})
    if(NOT TARGET ${library})
      pkg_check_modules(${library} REQUIRED IMPORTED_TARGET GLOBAL ${library})
      add_library(${library} ALIAS PkgConfig::${library})
    endif()
    target_link_libraries(${name} PRIVATE ${library})
    set_property(GLOBAL APPEND PROPERTY SUBSYSTEM_LIBRARIES ${library})
  endforeach()
  if(NOT folder STREQUAL "engine/pch")
    target_precompile_headers(${name} REUSE_FROM engine_pch)
  endif()
endfunction()

# A program made of every subsystem.
function(program name)
  add_executable(${name} ${ARGN})
  get_property(subsystems GLOBAL PROPERTY SUBSYSTEMS)
  get_property(libraries GLOBAL PROPERTY SUBSYSTEM_LIBRARIES)
  list(REMOVE_DUPLICATES libraries)
  target_include_directories(${name} PRIVATE ${PROJECT_SOURCE_DIR}/src ${PROJECT_SOURCE_DIR})
  target_link_libraries(${name} PRIVATE ${subsystems} ${libraries})
  target_precompile_headers(${name} REUSE_FROM engine_pch)
  # The library for films is loaded by name. Its place counts from the program, so that a copied folder plays them too.
  add_dependencies(${name} railtots-films)
  file(RELATIVE_PATH films ${CMAKE_CURRENT_BINARY_DIR} ${PROJECT_BINARY_DIR}/src)
  set_target_properties(${name} PROPERTIES BUILD_RPATH "$ORIGIN/${films}" INSTALL_RPATH "$ORIGIN")
endfunction()
