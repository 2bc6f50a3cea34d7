# Compiles the standard headers only once. Reading them again for each file took two thirds of the time.
#
# CMake's own target_precompile_headers writes the checkout's path into its result, so different checkouts
# could not share anything in ccache. These headers are made of system headers alone, and are the same
# everywhere, byte for byte.
option(PRECOMPILE_HEADERS "Faster by far; switched off, the compiler finds missing standard includes" ON)

function(precompile name)
    string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
    separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
    get_directory_property(options COMPILE_OPTIONS)
    # When compiling for another machine, CMake adds these options to everything else by itself.
    if(CMAKE_CXX_COMPILER_TARGET)
        list(APPEND options --target=${CMAKE_CXX_COMPILER_TARGET})
    endif()
    if(CMAKE_SYSROOT)
        list(APPEND options --sysroot=${CMAKE_SYSROOT})
    endif()
    list(TRANSFORM ARGN PREPEND --include= OUTPUT_VARIABLE includes)
    set(result ${CMAKE_BINARY_DIR}/${name}.pch)
    # Clang needs a source file. One of ours would write the checkout's path into the result.
    find_file(SYSTEM_HEADER stdlib.h REQUIRED)
    add_custom_command(
        OUTPUT ${result} DEPFILE ${result}.d WORKING_DIRECTORY / VERBATIM
        COMMAND ${CMAKE_CXX_COMPILER} ${flags} ${options} -std=c++${CMAKE_CXX_STANDARD} ${includes}
                -DFMT_SHARED -DGTEST_HAS_PTHREAD=1  # required by these libraries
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
