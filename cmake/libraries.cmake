# Functions that keep builds short. Compiling a small file is mostly work for headers and templates that its neighbours need, too.

# Compiles the files of each folder in batches of `files`. A new file changes only the batches of its own folder.
# Names that are local to a file must therefore differ within a folder. scripts/check_includes compiles each file by itself.
function(unite target files)
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  get_target_property(sources ${target} SOURCES)
  foreach(source ${sources})
    cmake_path(GET source PARENT_PATH folder)
    cmake_path(RELATIVE_PATH folder BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
    string(MAKE_C_IDENTIFIER ${folder} folder)
    if(NOT DEFINED count_${folder})
      set(count_${folder} 0)
    endif()
    math(EXPR batch "${count_${folder}} / ${files}")
    math(EXPR count_${folder} "${count_${folder}} + 1")
    set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${folder}_${batch})
  endforeach()
endfunction()

# Precompiles the headers of the standard library and those that are given, for this target and others that reuse them.
function(precompile target)
  target_precompile_headers(${target} PRIVATE <algorithm> <array> <chrono> <cmath> <deque> <filesystem> <functional> <map> <memory>
    <optional> <random> <set> <span> <sstream> <string> <string_view> <unordered_map> <variant> <vector> ${ARGN})
  target_compile_options(${target} PRIVATE "$<$<CXX_COMPILER_ID:Clang>:SHELL:-Xclang -fno-pch-timestamp>")   # for ccache
endfunction()
function(reuse_precompiled target from)
  target_precompile_headers(${target} REUSE_FROM ${from})
endfunction()

# Code that runs only after a touch or a message, not in every frame, is optimised for size. This shortens the build by a sixth.
add_library(seldom_run INTERFACE)
target_compile_options(seldom_run INTERFACE $<$<CONFIG:Release>:-Os>)

# A target that consists only of precompiled headers. Targets that reuse them must have the same FLAGS.
function(shared_headers name)
  cmake_parse_arguments(SHARED "" "" "FLAGS" ${ARGN})
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${name}.cpp CONTENT "")
  add_library(${name} OBJECT ${CMAKE_BINARY_DIR}/${name}.cpp)
  target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PRIVATE ${SHARED_FLAGS})
  precompile(${name} ${SHARED_UNPARSED_ARGUMENTS})
endfunction()
shared_headers(standard)
# Headers that nearly every feature includes. No model, table or event belongs here, because a change to it would rebuild all features.
shared_headers(screens <core/texts.h> <core/notice.h> <core/modules.h> <engine/scene/label.h> <engine/services/socket.h>
  <protocol/message_type.h> <data/model/model.h> <data/static/table/table.h> <ui/kit/view.h> <ui/kit/windows/alert.h>
  <ui/kit/windows/base_panel.h> <ui/kit/windows/panel_slot.h> <ui/kit/windows/pop_up.h>
  FLAGS seldom_run)

# Makes a library of all source files in a folder. It uses the libraries that are named last.
# WHOLE: all files are linked, even those to which no other file refers. SCREENS: it consists of screens and their message handlers.
# OWN_FLAGS: it has compiler options of its own, and calls precompile() itself.
function(add_folder_library name folder)
  cmake_parse_arguments(LIBRARY "WHOLE;SCREENS;OWN_FLAGS" "" "" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  set(library ${name})
  if(LIBRARY_WHOLE)
    set(library ${name}_objects)
    add_library(${library} OBJECT ${sources})
    add_library(${name} INTERFACE)
    # CMake lists the precompiled header among the objects, and g++ cannot link it.
    target_link_libraries(${name} INTERFACE ${library} $<FILTER:$<TARGET_OBJECTS:${library}>,EXCLUDE,cmake_pch>)
  else()
    add_library(${library} STATIC ${sources})
  endif()
  target_link_libraries(${library} PUBLIC ${LIBRARY_UNPARSED_ARGUMENTS} PRIVATE warnings)
  target_include_directories(${library} PUBLIC ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
  unite(${library} 12)
  if(LIBRARY_SCREENS)
    target_link_libraries(${library} PRIVATE seldom_run)
    reuse_precompiled(${library} screens)
  elseif(NOT LIBRARY_OWN_FLAGS)
    reuse_precompiled(${library} standard)
  endif()
endfunction()
