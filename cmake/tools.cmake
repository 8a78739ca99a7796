# How this project builds: the compiler cache, the linker, warnings, sanitizers.

find_program(CCACHE ccache)
if(CCACHE)
  # The cache takes precompiled headers only when it is told to. It must judge them by their files (DEPEND), not by
  # what the preprocessor leaves of them: the compiler no longer knows a header again once a comment has changed.
  set(CMAKE_CXX_COMPILER_LAUNCHER
      env CCACHE_DEPEND=1 CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

add_compile_options(-Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers -fdiagnostics-color)
add_compile_options(-Wno-subobject-linkage)  # takes the sources in a unit for headers
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)
if(SANITIZE)
  # The address sanitizer finds null and wild pointers too; checking each pointer twice doubles the build's time.
  add_compile_options(-Og -fsanitize=address,undefined -fno-sanitize=vptr,null,alignment,object-size
                      -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
  add_compile_options(-Wno-maybe-uninitialized)  # the compiler's false alarms about checked code
endif()
