# Two thirds of the compiler's time went into the same standard headers, file after file. They are compiled once.
#
# CMake's own target_precompile_headers writes the checkout's path into its result, so no two checkouts would
# share anything in ccache. These are made of system headers alone and are equal byte for byte everywhere.
option(PRECOMPILE_HEADERS "Faster by far; switched off, the compiler finds missing standard includes" ON)

function(precompile name)
    string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
    separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
    get_directory_property(options COMPILE_OPTIONS)
    # CMake itself adds these to all else that it compiles for another machine.
    if(CMAKE_CXX_COMPILER_TARGET)
        list(APPEND options --target=${CMAKE_CXX_COMPILER_TARGET})
    endif()
    if(CMAKE_SYSROOT)
        list(APPEND options --sysroot=${CMAKE_SYSROOT})
    endif()
    list(TRANSFORM ARGN PREPEND --include= OUTPUT_VARIABLE includes)
    set(result ${CMAKE_BINARY_DIR}/${name}.pch)
    find_file(SYSTEM_HEADER stdlib.h REQUIRED)  # the compiler wants a file, and ours all have a checkout's path
    add_custom_command(
        OUTPUT ${result} DEPFILE ${result}.d WORKING_DIRECTORY / VERBATIM
        COMMAND ${CMAKE_CXX_COMPILER} ${flags} ${options} -std=c++${CMAKE_CXX_STANDARD} ${includes}
                -DFMT_SHARED -DGTEST_HAS_PTHREAD=1  # as these libraries ask of their users
                -fpch-instantiate-templates -Xclang -fno-pch-timestamp -MD -MF ${result}.d
                -x c++-header ${SYSTEM_HEADER} -o ${result})
    add_custom_target(${name}_headers DEPENDS ${result})
endfunction()

function(use_precompiled name target)
    if(PRECOMPILE_HEADERS)
        set(result ${CMAKE_BINARY_DIR}/${name}.pch)
        add_dependencies(${target} ${name}_headers)
        target_compile_options(${target} PRIVATE -include-pch ${result})
        get_target_property(sources ${target} SOURCES)
        set_source_files_properties(${sources} PROPERTIES OBJECT_DEPENDS ${result})
    endif()
endfunction()

if(PRECOMPILE_HEADERS)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS scripts/standard_headers.txt)
    file(STRINGS scripts/standard_headers.txt standard REGEX "^[a-z]")
    list(TRANSFORM standard REPLACE " .*" "")
    precompile(standard ${standard})
    precompile(testing ${standard} gmock/gmock.h gtest/gtest.h)
endif()
