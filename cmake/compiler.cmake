# One set of flags for everything, and a cache that also hits from another checkout.

add_compile_options(-Wall -Wextra -Wno-unused-parameter -Werror=return-type -Werror=uninitialized -Werror=comma -fno-math-errno)
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}=. -fdebug-compilation-dir=.)
add_compile_options(-Wno-missing-designated-field-initializers)  # naming only what differs is what they are for
add_compile_options(-Wno-deprecated-declarations)  # libstdc++ 12 warns of its own stable_sort
# Sums of what a server sends can overflow. They wrap, as they do anyway in the light build.
add_compile_options($<$<NOT:$<CONFIG:Light>>:-fwrapv>)
# Players' programs read what servers and other players send.
add_compile_options($<$<CONFIG:Release>:-fstack-protector-strong> $<$<CONFIG:Release>:-D_FORTIFY_SOURCE=2>)
add_link_options($<$<CONFIG:Release>:-Wl,-z,relro,-z,now>)
# Features spend their time in the ground floors. They run as fast with this, and compile a third faster.
set(feature_options $<$<CONFIG:Release>:-O1>)
add_link_options(-fuse-ld=lld)
# Everyday programs are linked again for each change: no merging of texts, and names only for stack traces.
add_link_options($<$<CONFIG:Light>:-Wl,-O0,-s>)

if(PAVLEK_SANITIZE)
  add_compile_options(-g1 -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
endif()

if(CMAKE_BUILD_TYPE STREQUAL Thread)
  add_compile_options(-g1 -fsanitize=thread)
  add_link_options(-fsanitize=thread)
endif()

find_program(CCACHE ccache)
if(CCACHE)
  set(cache_settings CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_DEPEND=1
    CCACHE_MAXSIZE=20G CCACHE_COMPRESSLEVEL=1
    CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime)
  set(CMAKE_C_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env ${cache_settings} ${CCACHE})
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_C_COMPILER_LAUNCHER})
endif()

# A header of src/ that is compiled once and put before other files. Its compiled form names this checkout's
# folders, so the cache is told to compare a sum of the text it was made from, and it is named by its relative path.
# The header may be given after the name, and then options, with which its files are compiled as well.
function(pavlek_precompile name)
  set(header ${name}.h)
  set(options ${ARGN})
  if(ARGC GREATER 1)
    list(POP_FRONT options header)
  endif()
  set(compiled ${CMAKE_BINARY_DIR}/src/CMakeFiles/pavlek_${name}.dir/${name}.cpp.o)
  file(CONFIGURE OUTPUT ${name}.cpp CONTENT "#include \"${header}\"\n")
  add_library(pavlek_${name} OBJECT ${CMAKE_CURRENT_BINARY_DIR}/${name}.cpp)
  target_include_directories(pavlek_${name} PRIVATE ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(pavlek_${name} PRIVATE pavlek_libraries)
  set_property(GLOBAL PROPERTY PAVLEK_OPTIONS_${name} ${options})
  target_compile_options(pavlek_${name} PRIVATE "SHELL:-x c++-header" "SHELL:-Xclang -fno-pch-timestamp"
    -fpch-instantiate-templates ${options})
  set_target_properties(pavlek_${name} PROPERTIES CXX_COMPILER_LAUNCHER "")  # it names files of this checkout
  set(pch ${CMAKE_BINARY_DIR}/src/${name}.pch)  # the cache looks for a sum only beside a file with this ending
  string(REPLACE "'" "'\\''" quoted ${pch})
  add_custom_command(OUTPUT ${pch}.sum
    COMMAND ln -sf ${compiled} ${pch}
    COMMAND sh -c "(echo ${CMAKE_BUILD_TYPE} ${PAVLEK_SANITIZE}; ${CMAKE_CXX_COMPILER} -std=c++20 -E -P -dD -w -I. -x c++ ${header}) | sha256sum >'${quoted}.sum'"
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}/src DEPENDS ${compiled} VERBATIM)
  add_custom_target(pavlek_${name}_sum DEPENDS ${pch}.sum)
  add_dependencies(pavlek_${name}_sum pavlek_${name})
endfunction()

# Puts src/common.h before every file of a target, or the precompiled header that the second argument names.
function(pavlek_use_common_header target)
  set(name common)
  if(ARGC GREATER 1)
    set(name ${ARGV1})
  endif()
  get_property(options GLOBAL PROPERTY PAVLEK_OPTIONS_${name})
  target_compile_options(${target} PRIVATE ${options} "SHELL:-include-pch src/${name}.pch")
  add_dependencies(${target} pavlek_${name}_sum)
  get_target_property(sources ${target} SOURCES)
  set_property(SOURCE ${sources} TARGET_DIRECTORY ${target} APPEND PROPERTY
    OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/src/${name}.pch.sum)
endfunction()
