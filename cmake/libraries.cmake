# Finds the system's libraries, and has a function for each kind of target that we build.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(SDL2 REQUIRED)
find_package(pugixml REQUIRED)
foreach(pair alsa=alsa x11=x11 wayland=wayland-client wayland_server=wayland-server gles=glesv2
             freetype=freetype2 harfbuzz=harfbuzz fontconfig=fontconfig cairo=cairo png=libpng jpeg=libjpeg
             mpg123=libmpg123 curl=libcurl archive=libarchive zlib=zlib sodium=libsodium utf8proc=libutf8proc
             sqlite=sqlite3 microhttpd=libmicrohttpd)
  string(REPLACE "=" ";" pair ${pair})
  list(GET pair 0 name)
  list(GET pair 1 module)
  pkg_check_modules(${name} REQUIRED IMPORTED_TARGET ${module})
endforeach()

# Finds files as file() does, but not what an editor keeps beside an open file, such as .#main.cpp.
function(find_sources kind result)
  file(${kind} found CONFIGURE_DEPENDS ${ARGN})
  list(FILTER found EXCLUDE REGEX "(^|/)\\.[^/]*$")
  set(${result} ${found} PARENT_SCOPE)
endfunction()

# Compiles the sources of each folder as one unit. So headers are read only once, and templates are compiled
# only once. The private names of two files in a folder must therefore differ.
function(one_unit_a_folder target)
  get_target_property(sources ${target} SOURCES)
  list(FILTER sources INCLUDE REGEX "\\.cpp$")
  foreach(source ${sources})
    file(RELATIVE_PATH path ${CMAKE_SOURCE_DIR} ${source})
    cmake_path(GET path PARENT_PATH folder)
    string(REPLACE "/" "_" unit ${folder})
    set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${unit})
  endforeach()
  set_target_properties(${target} PROPERTIES UNITY_BUILD ${ONE_UNIT_A_FOLDER} UNITY_BUILD_MODE GROUP)
endfunction()

# A library of everything below src/NAME. It is compiled with the headers of
# cmake/precompiled/HEADERS.h. Mark a library as FAST, or some of its folders as FAST_FOLDERS, if most of the
# time of a frame or a simulation is spent there. Only these get FAST_FLAGS, because they double the compile
# time.
function(game_library name)
  cmake_parse_arguments(arg "FAST" "HEADERS" "USES;FAST_FOLDERS" ${ARGN})
  find_sources(GLOB_RECURSE sources ${CMAKE_SOURCE_DIR}/src/${name}/*.cpp)
  list(REMOVE_ITEM sources ${CMAKE_SOURCE_DIR}/src/${name}/main.cpp)
  if(FAST_FLAGS AND arg_FAST_FOLDERS)
    list(JOIN arg_FAST_FOLDERS "|" folders)
    set(fast ${sources})
    list(FILTER fast INCLUDE REGEX "/src/${name}/(${folders})/")
    list(REMOVE_ITEM sources ${fast})
    add_library(${name}_fast OBJECT ${fast})
    target_link_libraries(${name}_fast PRIVATE ${arg_USES})
    one_unit_a_folder(${name}_fast)
    precompile(${name}_fast core FAST)
    list(PREPEND sources $<TARGET_OBJECTS:${name}_fast>)
  endif()
  add_library(${name} ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(${name} PUBLIC ${arg_USES})
  one_unit_a_folder(${name})
  if(arg_FAST)
    precompile(${name} ${arg_HEADERS} FAST)
  else()
    precompile(${name} ${arg_HEADERS})
  endif()
endfunction()

# The first target that uses a set of headers compiles it, and the others reuse the result.
function(precompile target headers)
  set(shared ${headers}_headers)
  set(flags "")
  if("FAST" IN_LIST ARGN AND FAST_FLAGS)
    set(shared fast_${shared})
    set(flags ${FAST_FLAGS})
  endif()
  target_compile_options(${target} PRIVATE ${flags})
  if(NOT ONE_UNIT_A_FOLDER)
    return()
  endif()
  if(NOT TARGET ${shared})
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/nothing.cpp CONTENT "")
    add_library(${shared} OBJECT ${CMAKE_BINARY_DIR}/nothing.cpp)
    target_include_directories(${shared} PRIVATE ${CMAKE_SOURCE_DIR}/src)
    target_compile_definitions(${shared} PRIVATE $<TARGET_PROPERTY:platform,INTERFACE_COMPILE_DEFINITIONS>)
    target_compile_options(${shared} PRIVATE ${flags} $<TARGET_PROPERTY:platform,INTERFACE_COMPILE_OPTIONS>)
    if(headers MATCHES tests)
      target_link_libraries(${shared} PRIVATE GTest::gtest GTest::gmock)
    endif()
    target_precompile_headers(${shared} PRIVATE ${CMAKE_SOURCE_DIR}/cmake/precompiled/${headers}.h)
  endif()
  target_precompile_headers(${target} REUSE_FROM ${shared})
endfunction()

# A program that needs the content when it runs.
function(reads_content target)
  add_dependencies(${target} content layers)
endfunction()

# The local host: a library, so that the game and the tests can start one inside themselves, and a program.
function(game_host)
  find_sources(GLOB_RECURSE sources ${CMAKE_SOURCE_DIR}/host/*.cpp)
  list(REMOVE_ITEM sources ${CMAKE_SOURCE_DIR}/host/main.cpp)
  add_library(host ${sources})
  target_include_directories(host PUBLIC ${CMAKE_SOURCE_DIR})
  target_link_libraries(host PUBLIC platform PkgConfig::sqlite PRIVATE PkgConfig::microhttpd phonenumber protobuf)
  one_unit_a_folder(host)
  precompile(host core)
  add_executable(varlo-host ${CMAKE_SOURCE_DIR}/host/main.cpp)
  target_link_libraries(varlo-host PRIVATE host)
  reads_content(varlo-host)
endfunction()

function(game_program)
  add_executable(game ${CMAKE_SOURCE_DIR}/src/app/main.cpp)
  set_target_properties(game PROPERTIES OUTPUT_NAME varlo)  # the name of its data folder too
  target_link_libraries(game PRIVATE app)
  precompile(game screens)

  find_sources(GLOB_RECURSE sources ${CMAKE_SOURCE_DIR}/src/*.cpp ${CMAKE_SOURCE_DIR}/src/*.h)
  add_custom_command(OUTPUT layers.checked DEPENDS ${sources} ${CMAKE_SOURCE_DIR}/tools/check_layers.py
    COMMAND /usr/bin/python3 ${CMAKE_SOURCE_DIR}/tools/check_layers.py
    COMMAND ${CMAKE_COMMAND} -E touch layers.checked
    COMMENT "Looking for includes that run upwards" VERBATIM)
  add_custom_target(layers DEPENDS layers.checked)
  reads_content(game)
endfunction()

# Makes a test program for each folder of tests/. Each folder mirrors the one of the same name in src/. The
# features of the game have a folder and a program each below tests/varlo/. `tests/support` has the code that
# they share. Run one by hand: build/sanitize/platform_tests --gtest_filter='Callback*'
function(game_tests)
  find_package(GTest REQUIRED)
  find_sources(GLOB_RECURSE support ${CMAKE_SOURCE_DIR}/tests/support/*.cpp)
  add_library(test_support ${support})
  target_include_directories(test_support PUBLIC ${CMAKE_SOURCE_DIR}/tests ${CMAKE_SOURCE_DIR})
  target_compile_definitions(test_support PUBLIC SOURCE_DIR="${CMAKE_SOURCE_DIR}" BUILD_DIR="${CMAKE_BINARY_DIR}")
  target_link_libraries(test_support PUBLIC platform PkgConfig::wayland_server GTest::gtest GTest::gmock)
  set(environment
    SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy
    GLIBC_TUNABLES=glibc.malloc.tcache_count=0  # freed memory that a thread keeps would count as in use
    LP_NUM_THREADS=1    # each program runs as a few shards side by side, so pictures are drawn with one thread each
    # The leak checker guesses where the graphics driver keeps its thread's variables, and one guess in 256
    # crashes it. Freed memory is reused after 16 MB instead of 256, because new memory from the system is
    # slow.
    ASAN_OPTIONS=detect_stack_use_after_return=0:intercept_tls_get_addr=0:quarantine_size_mb=16
    LSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/tests/support/leaks.txt:print_suppressions=0
    UBSAN_OPTIONS=print_stacktrace=1
    GTEST_TOTAL_SHARDS=4)
  set(played /usr/bin/python3 -B ${CMAKE_SOURCE_DIR}/tests/process/played_test.py $<TARGET_FILE:game>)
  add_test(NAME process.rooms COMMAND ${played} --rooms)
  add_test(NAME process.room COMMAND ${played})
  set_tests_properties(process.rooms process.room PROPERTIES ENVIRONMENT "${environment}")
  one_unit_a_folder(test_support)
  precompile(test_support tests)
  find_sources(GLOB_RECURSE sources RELATIVE ${CMAKE_SOURCE_DIR}/tests ${CMAKE_SOURCE_DIR}/tests/varlo/*_test.cpp)
  list(TRANSFORM sources REPLACE "/[^/]*$" "" OUTPUT_VARIABLE folders)
  list(REMOVE_DUPLICATES folders)
  foreach(folder ${folders} platform engine view mob domain qorbin host app)  # the longest start first
    cmake_path(GET folder FILENAME name)
    string(REGEX MATCH "^[^/]*" library ${folder})
    find_sources(GLOB sources ${CMAKE_SOURCE_DIR}/tests/${folder}/*.cpp)
    add_executable(${name}_tests ${sources})
    target_link_libraries(${name}_tests PRIVATE test_support ${library} host)
    if(library MATCHES "view|mob|varlo")
      precompile(${name}_tests screen_tests)
    else()
      precompile(${name}_tests tests)
    endif()
    add_dependencies(${name}_tests test_content layers)
    foreach(shard RANGE 3)
      add_test(NAME ${name}.${shard} COMMAND ${name}_tests --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_BINARY_DIR})
      set_tests_properties(${name}.${shard} PROPERTIES ENVIRONMENT "${environment};GTEST_SHARD_INDEX=${shard}")
    endforeach()
  endforeach()
  add_executable(memory_test ${CMAKE_SOURCE_DIR}/tests/platform/memory/memory_test.cpp
    ${CMAKE_SOURCE_DIR}/src/platform/core/memory.cpp)
  target_include_directories(memory_test PRIVATE ${CMAKE_SOURCE_DIR}/src)
  target_compile_options(memory_test PRIVATE -fno-sanitize=all)
  target_link_options(memory_test PRIVATE -fno-sanitize=all)
  target_link_libraries(memory_test PRIVATE GTest::gtest_main)
  # An editor would read src/platform/ with this program's commands, which know no libraries.
  set_target_properties(memory_test PROPERTIES EXPORT_COMPILE_COMMANDS OFF)
  add_test(NAME memory COMMAND memory_test --gtest_brief=1)
endfunction()

function(game_benchmarks)
  find_sources(GLOB_RECURSE sources ${CMAKE_SOURCE_DIR}/benchmarks/*.cpp)
  add_executable(benchmarks ${sources})
  target_link_libraries(benchmarks PRIVATE varlo host)
  precompile(benchmarks screens)
  reads_content(benchmarks)
  add_dependencies(benchmarks benchmark_content)
endfunction()

# The content that the program downloads or carries, made from assets/ (see assets/README.md).
function(game_content)
  set(content ${CMAKE_SOURCE_DIR}/build/content)
  # The programs look for their installed files next to themselves, and the host for the files that it serves.
  file(MAKE_DIRECTORY ${content}/install ${content}/static)
  file(REAL_PATH ${CMAKE_BINARY_DIR} here)
  file(REAL_PATH ${content} there)
  file(RELATIVE_PATH way "${here}" "${there}")
  file(CREATE_LINK ${way}/install ${CMAKE_BINARY_DIR}/install SYMBOLIC)
  file(CREATE_LINK ${way}/static ${CMAKE_BINARY_DIR}/static SYMBOLIC)
  # Most displays need only these pictures. A finer one gets its own at the first start, and the tests use both.
  set(make /usr/bin/python3 ${CMAKE_SOURCE_DIR}/tools/content/build.py --out ${content})
  add_custom_target(content COMMAND ${make} --screen 1x1 COMMENT "Making pictures, sounds and texts" VERBATIM)
  add_custom_target(benchmark_content COMMAND ${make} --rooms --screen 1x1 --screen 1x2
    COMMENT "Making pictures, sounds and texts for the benchmarks" VERBATIM)
  add_custom_target(test_content ALL COMMAND ${make} COMMAND ${make} --rooms --screen 1x1
    COMMENT "Making pictures, sounds and texts for the tests" VERBATIM)
  add_test(NAME content COMMAND /usr/bin/python3 ${CMAKE_SOURCE_DIR}/tools/content/check.py --out ${content})
  add_test(NAME content.texts COMMAND /usr/bin/python3 -B ${CMAKE_SOURCE_DIR}/tests/content/texts_test.py)
endfunction()
