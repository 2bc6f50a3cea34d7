// libFuzzer makes up saves for the game's own content. Whatever the codec reads, it must be able to write a
// whole save afterwards.

#include <cstdlib>
#include <random>

#include "engine/content/content.h"
#include "engine/objects/scenes.h"
#include "framework/server_session.h"
#include "framework/variables_validation_manager.h"
#include "records/save_text.h"
#include "savecodec/optimized_persistence_manager.h"

namespace {

constexpr unsigned mostAttributesSpoiled = 40;
constexpr const char* oddAttributes[] = {"",
                                         "0",
                                         "-1",
                                         "2147483647",
                                         "-2147483648",
                                         "99999999999",
                                         "1000000",
                                         "1e38",
                                         "-1e38",
                                         "NaN",
                                         "Infinity",
                                         "T",
                                         "F",
                                         "NULL",
                                         "01/01/0001 00:00:00",
                                         "12/31/9999 23:59:59"};

OptimizedPersistenceManager& StartGame() {
    LoadContent("content");
    GetServerSession().networkTime = *DateTime::From({2026, 3, 15, 14, 5, 9});
    Object& managers = Create("Managers", nullptr);
    managers.Add<VariablesValidationManager>();
    return managers.Add<OptimizedPersistenceManager>();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const char* bytes, std::size_t size) {
    static OptimizedPersistenceManager& codec = StartGame();
    std::string text(bytes, size);
    std::erase(text, '\n');  // the examples have a line for each group
    codec.SetDataInstances(text);
    if (SaveGroups(codec.GeneratePersistanceSaveDataString()).count != saveGroupCount) std::abort();
    return 0;
}

extern "C" std::size_t LLVMFuzzerMutate(char* bytes, std::size_t size, std::size_t room);

// Single bytes seldom make a number that hurts: every other time whole attributes are replaced.
extern "C" std::size_t LLVMFuzzerCustomMutator(char* bytes, std::size_t size, std::size_t room,
                                               unsigned seed) {
    std::mt19937 dice(seed);
    if (size == 0 || dice() % 2) return LLVMFuzzerMutate(bytes, size, room);
    std::string text(bytes, size);
    for (unsigned left = 1 + dice() % mostAttributesSpoiled; left > 0; --left) {
        const std::size_t begin = text.find(attributesSeparator, dice() % text.size()) + 1;
        const std::size_t end = text.find_first_of("~|*", begin);
        if (end == std::string::npos || text[end] != attributesSeparator) continue;
        text.replace(begin, end - begin, oddAttributes[dice() % std::size(oddAttributes)]);
    }
    return text.copy(bytes, room);
}
