# One set of flags for everything, and a cache that also hits from another checkout.

add_compile_options(-Wall -Wextra -Wno-unused-parameter -Werror=return-type -Werror=uninitialized -fno-math-errno)
add_compile_options($<$<CONFIG:Debug>:-O1> $<$<CONFIG:Debug>:-g1>)
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}=. -fdebug-compilation-dir=.)
add_link_options(-fuse-ld=lld-19)

if(PAVLEK_SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
endif()

find_program(CCACHE ccache)
if(CCACHE)
  set(cache_settings CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_MAXSIZE=20G
    CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime)
  set(CMAKE_C_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env ${cache_settings} ${CCACHE})
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_C_COMPILER_LAUNCHER})
endif()

# The common header is compiled once. Its compiled form names this checkout's folders, so the cache is
# told to compare a sum of the text it was made from instead.
set(PAVLEK_PCH_HEADER ${CMAKE_SOURCE_DIR}/src/common.h)
function(pavlek_common_header target)
  set(header ${CMAKE_BINARY_DIR}/CMakeFiles/pavlek_libraries.pch.h)
  target_precompile_headers(${target} PRIVATE ${PAVLEK_PCH_HEADER})
  target_compile_options(${target} PRIVATE "SHELL:-Xclang -fno-pch-timestamp")
  execute_process(COMMAND ${CMAKE_CXX_COMPILER} -std=c++20 -E -P ${PAVLEK_PCH_HEADER}
    OUTPUT_VARIABLE text ERROR_VARIABLE problem RESULT_VARIABLE failed)
  if(failed)
    message(FATAL_ERROR "src/common.h does not preprocess: ${problem}")
  endif()
  string(SHA256 sum "${text} ${CMAKE_BUILD_TYPE} ${PAVLEK_SANITIZE}")
  set_property(DIRECTORY ${CMAKE_SOURCE_DIR} APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${PAVLEK_PCH_HEADER})
  get_target_property(binary_dir ${target} BINARY_DIR)
  file(WRITE ${binary_dir}/CMakeFiles/${target}.dir/cmake_pch.hxx.pch.sum ${sum})
endfunction()
