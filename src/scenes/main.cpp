#include <fmt/format.h>

#include "scenes/app.h"

int main(int argc, char** argv) {
    AppOptions options;
    if (const std::string fault = ReadOptions({argv + 1, argv + argc}, options); !fault.empty()) {
        fmt::print(stderr, "{}\n./play --help lists what there is.\n", fault);
        return 2;
    }
    return RunApp(options);
}
