# One set of flags for everything, and a cache that also hits from another checkout.

add_compile_options(-Wall -Wextra -Wno-unused-parameter -Werror=return-type -Werror=uninitialized -fno-math-errno)
add_compile_options($<$<CONFIG:Debug>:-g1>)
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

# src/common.h is compiled once and put before every file. Its compiled form names this checkout's folders,
# so the cache is told to compare a sum of the text it was made from, and it is named by its relative path.
set(PAVLEK_COMMON_HEADER src/CMakeFiles/pavlek_common.dir/common.cpp.o)
function(pavlek_use_common_header target)
  target_compile_options(${target} PRIVATE "SHELL:-include-pch ${PAVLEK_COMMON_HEADER}")
  get_target_property(sources ${target} SOURCES)
  set_property(SOURCE ${sources} TARGET_DIRECTORY ${target} APPEND PROPERTY
    OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/${PAVLEK_COMMON_HEADER})
endfunction()

function(pavlek_build_common_header)
  add_library(pavlek_common OBJECT common.cpp)
  target_link_libraries(pavlek_common PRIVATE pavlek_libraries)
  target_compile_options(pavlek_common PRIVATE "SHELL:-x c++-header" "SHELL:-Xclang -fno-pch-timestamp")
  set_target_properties(pavlek_common PROPERTIES CXX_COMPILER_LAUNCHER "")  # it names files of this checkout
  set(header ${CMAKE_CURRENT_SOURCE_DIR}/common.h)
  execute_process(COMMAND ${CMAKE_CXX_COMPILER} -std=c++20 -E -P ${header}
    OUTPUT_VARIABLE text ERROR_VARIABLE problem RESULT_VARIABLE failed)
  if(failed)
    message(FATAL_ERROR "src/common.h does not preprocess: ${problem}")
  endif()
  string(SHA256 sum "${text} ${CMAKE_BUILD_TYPE} ${PAVLEK_SANITIZE}")
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${header})
  file(WRITE ${CMAKE_BINARY_DIR}/${PAVLEK_COMMON_HEADER}.sum ${sum})
endfunction()
