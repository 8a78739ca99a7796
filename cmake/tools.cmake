# How this project builds: the compiler cache, the linker, warnings, sanitizers.

find_program(CCACHE ccache)
if(CCACHE)
  # The compiler cache accepts precompiled headers only with these settings. DEPEND makes it compare the
  # headers' files instead of the preprocessor's output, because the compiler rejects a precompiled header as
  # soon as even a comment has changed.
  set(CMAKE_CXX_COMPILER_LAUNCHER
      env CCACHE_DEPEND=1 CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

add_compile_options(-Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers -fdiagnostics-color)
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
  add_compile_options(-Wno-subobject-linkage)  # takes the sources in a unit for headers
else()
  # clang warns of overloads beside inherited functions and of `typeid(*object)`, which are meant
  add_compile_options(-Wno-unknown-warning-option -Wno-overloaded-virtual -Wno-potentially-evaluated-expression)
endif()
add_compile_options(-fmacro-prefix-map=${CMAKE_SOURCE_DIR}/=)
if(SANITIZE)
  # The address sanitizer finds null and wild pointers too. Checking each pointer twice would double the time
  # of the build.
  add_compile_options(-Og -fsanitize=address,undefined -fno-sanitize=vptr,null,alignment,object-size
                      -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
  add_compile_options(-Wno-maybe-uninitialized)  # the compiler's false alarms about checked code
elseif(NOT CMAKE_BUILD_TYPE STREQUAL Debug)
  # A write beyond an array ends the program before it can do harm.
  add_compile_options(-fstack-protector-strong -D_FORTIFY_SOURCE=2)
  add_link_options(-Wl,-z,relro,-z,now)
endif()
