// libFuzzer makes up saves. Whatever the codec reads, it must be able to write a whole save afterwards.

#include <cstdlib>

#include "../tests/savecodec/small_game.h"
#include "records/save_text.h"
#include "savecodec/optimized_persistence_manager.h"

extern "C" int LLVMFuzzerTestOneInput(const unsigned char* bytes, std::size_t size) {
    static OptimizedPersistenceManager& codec = StartSmallGame();
    std::string text(bytes, bytes + size);
    std::erase(text, '\n');  // the examples have a line for each group
    codec.SetDataInstances(text);
    if (SaveGroups(codec.GeneratePersistanceSaveDataString()).count != saveGroupCount) std::abort();
    return 0;
}
