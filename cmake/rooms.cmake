# What keeps builds short: most of a small file's time goes into headers and templates that its neighbours need too.

# Compiles the files of each folder in batches of so many. A new file changes the batches of its own folder only.
# Names that are local to a file must therefore differ within a folder. scripts/alone compiles each file by itself.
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

# The standard library, and what else is given, parsed once for this target and those that reuse it.
function(precompile target)
  target_precompile_headers(${target} PRIVATE <algorithm> <array> <chrono> <cmath> <deque> <filesystem> <functional> <map> <memory>
    <optional> <random> <set> <span> <sstream> <string> <string_view> <unordered_map> <variant> <vector> ${ARGN})
  target_compile_options(${target} PRIVATE "$<$<CXX_COMPILER_ID:Clang>:SHELL:-Xclang -fno-pch-timestamp>")   # for ccache
endfunction()
function(reuse_precompiled target from)
  target_precompile_headers(${target} REUSE_FROM ${from})
endfunction()

# Code that runs when a finger or a message comes, not in every frame, is optimised for size: that builds a sixth sooner.
add_library(seldom_run INTERFACE)
target_compile_options(seldom_run INTERFACE $<$<CONFIG:Release>:-Os>)

# A target that only holds precompiled headers. Who reuses them must have the same FLAGS.
function(shared_headers name)
  cmake_parse_arguments(SHARED "" "" "FLAGS" ${ARGN})
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${name}.cpp CONTENT "")
  add_library(${name} OBJECT ${CMAKE_BINARY_DIR}/${name}.cpp)
  target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PRIVATE ${SHARED_FLAGS})
  precompile(${name} ${SHARED_UNPARSED_ARGUMENTS})
endfunction()
shared_headers(standard)
# What nearly every feature includes anyway. No model, table or event belongs here: a change to it would rebuild all features.
shared_headers(screens <core/texts.h> <core/notice.h> <core/modules.h> <engine/scene/label.h> <engine/services/socket.h>
  <protocol/message_type.h> <data/model/model.h> <data/static/table/table.h> <ui/kit/view.h> <ui/kit/windows/alert.h>
  <ui/kit/windows/base_panel.h> <ui/kit/windows/panel_slot.h> <ui/kit/windows/pop_up.h>
  FLAGS seldom_run)

# A room is a folder with a library of its own, on top of the rooms below it.
# WHOLE: every file is linked, also those that nobody names. SCREENS: it is made of screens and their handlers.
# OWN_FLAGS: it has compiler options of its own, and calls precompile itself.
function(room name folder)
  cmake_parse_arguments(ROOM "WHOLE;SCREENS;OWN_FLAGS" "" "" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  set(library ${name})
  if(ROOM_WHOLE)
    set(library ${name}_objects)
    add_library(${library} OBJECT ${sources})
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${library} $<TARGET_OBJECTS:${library}>)
  else()
    add_library(${library} STATIC ${sources})
  endif()
  target_link_libraries(${library} PUBLIC ${ROOM_UNPARSED_ARGUMENTS} PRIVATE warnings)
  target_include_directories(${library} PUBLIC ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
  unite(${library} 12)
  if(ROOM_SCREENS)
    target_link_libraries(${library} PRIVATE seldom_run)
    reuse_precompiled(${library} screens)
  elseif(NOT ROOM_OWN_FLAGS)
    reuse_precompiled(${library} standard)
  endif()
endfunction()
