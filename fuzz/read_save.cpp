// libFuzzer makes up saves for the game's own content. Whatever the codec reads, it must be able to write a
// whole save afterwards.

#include <cstdlib>
#include <random>
#include <string>
#include <vector>

#include "engine/content/content.h"
#include "engine/objects/scenes.h"
#include "framework/server_session.h"
#include "framework/variables_validation_manager.h"
#include "records/save_text.h"
#include "savecodec/optimized_persistence_manager.h"

extern "C" std::size_t LLVMFuzzerMutate(char* bytes, std::size_t size, std::size_t room);

namespace {

// Each input takes the time to set up a whole new player, so it should try many things at once.
constexpr unsigned mostSpoils = 30;
// Only one text in this many may be changed anywhere. The others keep their groups in place; otherwise, the
// codec could read very little.
constexpr unsigned inputsPerTornText = 16;
constexpr std::size_t mostBytesAdded = 16;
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

// Changes one of the pieces that end with `separator`. All of them are equally likely, because short groups
// have as many rules as long ones.
template <class Change>
void ChangeOnePiece(std::string& text, char separator, std::mt19937& dice, Change change) {
    std::vector<std::string_view> pieces;
    for (std::string_view rest = text; const auto piece = CutPiece(rest, separator);)
        pieces.push_back(*piece);
    if (pieces.empty()) return;
    const std::string_view chosen = pieces[dice() % pieces.size()];
    std::string changed(chosen);
    change(changed);
    text.replace(chosen.data() - text.data(), chosen.size(), changed);
}

void SpoilAttribute(std::string& attribute, std::mt19937& dice) {
    if (dice() % 3 > 0) {
        attribute = oddAttributes[dice() % std::size(oddAttributes)];
        return;
    }
    const std::size_t size = attribute.size();
    attribute.resize(size + mostBytesAdded);
    attribute.resize(LLVMFuzzerMutate(attribute.data(), size, attribute.size()));
    std::erase(attribute, groupsSeparator);
}

void SpoilElement(std::string& element, std::mt19937& dice) {
    const auto spoil = [&](std::string& attribute) { SpoilAttribute(attribute, dice); };
    switch (dice() % 8) {
        case 0:  // cut it off
            return element.resize(dice() % (element.size() + 1));
        case 1:  // repeat it, with a difference
            element += elementsSeparator + element;
            [[fallthrough]];
        default:
            ChangeOnePiece(element, attributesSeparator, dice, spoil);
    }
}

}  // namespace

// For a new player, the game does a dynamic_cast for every asset and class, and each of those compares names.
// The sanitizer's strcmp would report all of them to libFuzzer. That took most of its time, and made it try
// class names.
extern "C" __attribute__((no_sanitize("address", "undefined"))) int strcmp(const char* left,
                                                                           const char* right) noexcept {
    while (*left && *left == *right) ++left, ++right;
    return static_cast<unsigned char>(*left) - static_cast<unsigned char>(*right);
}

// Enough for everything that one input frees. More would only keep the system busy with new memory pages.
extern "C" const char* __asan_default_options() { return "quarantine_size_mb=16"; }

extern "C" int LLVMFuzzerTestOneInput(const char* bytes, std::size_t size) {
    static OptimizedPersistenceManager& codec = StartGame();
    std::string text(bytes, size);
    std::erase(text, '\n');  // the examples have a line for each group, but a real save has no line breaks
    codec.SetDataInstances(text);
    if (SaveGroups(codec.GeneratePersistanceSaveDataString()).count != saveGroupCount) std::abort();
    return 0;
}

extern "C" std::size_t LLVMFuzzerCustomMutator(char* bytes, std::size_t size, std::size_t room,
                                               unsigned seed) {
    std::mt19937 dice(seed);
    if (size == 0 || dice() % inputsPerTornText == 0) return LLVMFuzzerMutate(bytes, size, room);
    std::string text(bytes, size);
    for (unsigned left = 1 + dice() % mostSpoils; left > 0; --left) {
        ChangeOnePiece(text, groupsSeparator, dice, [&](std::string& group) {
            ChangeOnePiece(group, elementsSeparator, dice,
                           [&](std::string& element) { SpoilElement(element, dice); });
        });
    }
    return text.copy(bytes, room);
}
