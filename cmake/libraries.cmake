# The libraries from the system, and the few shapes that our own targets have.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(SDL2 REQUIRED)
find_package(pugixml REQUIRED)
foreach(pair alsa=alsa gles=glesv2 freetype=freetype2 harfbuzz=harfbuzz cairo=cairo png=libpng jpeg=libjpeg mpg123=libmpg123
             curl=libcurl archive=libarchive zlib=zlib sodium=libsodium utf8proc=libutf8proc sqlite=sqlite3 httplib=cpp-httplib)
  string(REPLACE "=" ";" pair ${pair})
  list(GET pair 0 name)
  list(GET pair 1 module)
  pkg_check_modules(${name} REQUIRED IMPORTED_TARGET ${module})
endforeach()

# A static library of everything below src/NAME, and below the folders that come WITH it.
function(game_library name)
  cmake_parse_arguments(arg "" "" "WITH;USES" ${ARGN})
  foreach(folder ${name} ${arg_WITH})
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${folder}/*.cpp)
    list(APPEND sources ${found})
  endforeach()
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(${name} PUBLIC ${arg_USES})
endfunction()

# The local host: a library, so that the game and the tests can start one inside themselves, and a program.
function(game_host)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/host/*.cpp)
  list(REMOVE_ITEM sources ${CMAKE_SOURCE_DIR}/host/main.cpp)
  add_library(host STATIC ${sources})
  target_include_directories(host PUBLIC ${CMAKE_SOURCE_DIR})
  target_link_libraries(host PUBLIC platform PkgConfig::sqlite PkgConfig::httplib)
  add_executable(varlo-host ${CMAKE_SOURCE_DIR}/host/main.cpp)
  target_link_libraries(varlo-host PRIVATE host)
endfunction()

function(game_program)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/app/*.cpp)
  add_executable(game ${sources})
  target_link_libraries(game PRIVATE varlo host)
endfunction()

# One test program a folder of tests/; each mirrors the folder of src/ whose name it has. `tests/support` is what
# they share. Run one by hand: build/sanitize/platform_tests --gtest_filter='Callback*'
function(game_tests)
  find_package(GTest REQUIRED)
  file(GLOB_RECURSE support CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/support/*.cpp)
  add_library(test_support STATIC ${support})
  target_include_directories(test_support PUBLIC ${CMAKE_SOURCE_DIR}/tests ${CMAKE_SOURCE_DIR})
  target_compile_definitions(test_support PUBLIC SOURCE_DIR="${CMAKE_SOURCE_DIR}" BUILD_DIR="${CMAKE_BINARY_DIR}")
  target_link_libraries(test_support PUBLIC platform GTest::gtest GTest::gmock)
  set(environment
    SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy
    LP_NUM_THREADS=1    # each program runs as a few shards side by side, so pictures are drawn with one thread each
    # The leak checker guesses where the graphics driver keeps its thread's variables, and one guess in 256 crashes it.
    ASAN_OPTIONS=detect_stack_use_after_return=0:intercept_tls_get_addr=0
    LSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/tests/support/leaks.txt:print_suppressions=0
    UBSAN_OPTIONS=print_stacktrace=1
    GTEST_TOTAL_SHARDS=4)
  foreach(name varlo platform engine view mob domain qorbin host)  # the longest start first
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
    add_executable(${name}_tests ${sources})
    target_link_libraries(${name}_tests PRIVATE test_support ${name} host)
    foreach(shard RANGE 3)
      add_test(NAME ${name}.${shard} COMMAND ${name}_tests --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_BINARY_DIR})
      set_tests_properties(${name}.${shard} PROPERTIES TIMEOUT 300 ENVIRONMENT
        "${environment};GTEST_SHARD_INDEX=${shard}")
    endforeach()
  endforeach()
endfunction()

function(game_benchmarks)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/benchmarks/*.cpp)
  add_executable(benchmarks ${sources})
  target_link_libraries(benchmarks PRIVATE varlo host)
endfunction()

# The content that the program downloads or carries, made from assets/ (see assets/README.md).
function(game_content)
  set(content ${CMAKE_SOURCE_DIR}/build/content)
  # the programs look for what ships with them, and the host for what it serves, beside themselves
  file(MAKE_DIRECTORY ${content}/install ${content}/static)
  file(CREATE_LINK ${content}/install ${CMAKE_BINARY_DIR}/install SYMBOLIC)
  file(CREATE_LINK ${content}/static ${CMAKE_BINARY_DIR}/static SYMBOLIC)
  add_custom_target(content ALL
    COMMAND /usr/bin/python3 ${CMAKE_SOURCE_DIR}/tools/content/build.py --out ${content}
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} USES_TERMINAL)
  foreach(reader game varlo-host benchmarks platform_tests varlo_tests view_tests)
    add_dependencies(${reader} content)
  endforeach()
  add_test(NAME content COMMAND /usr/bin/python3 ${CMAKE_SOURCE_DIR}/tools/content/check.py --out ${content})
endfunction()
