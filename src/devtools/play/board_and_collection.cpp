#include <fmt/format.h>

#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/content/named_asset.h"
#include "engine/interface/controls.h"
#include "modes/board/board_connect_manager.h"
#include "player/feature_lock.h"
#include "records/modes/zombie_collection.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"
#include "widgets/badges.h"

namespace {

// The board is always open, but players notice it by its red dot, which waits for this condition.
const NamedAsset<UnlockeableSlotSO> noticedAt("board");

constexpr int chainsAtOnce = 3;
constexpr std::size_t longestChainSeen = 7;  // a person would not look for longer ones

ConnectGrid FindLongestChain(const ConnectGrid& begun) {
    ConnectGrid longest = begun;
    for (const ConnectCell cell : ConnectGrid::ListCells()) {
        ConnectGrid longer = begun;
        if (longest.GetConnection().size() >= longestChainSeen || !longer.AddToConnection(cell)) continue;
        longer = FindLongestChain(longer);
        if (longer.GetConnection().size() > longest.GetConnection().size()) longest = longer;
    }
    return longest;
}

Routine DrawChain() {
    const BoardConnectManager& board = *Singleton<BoardConnectManager>::get();
    co_await WaitFor([&board] { return board.IsGridActive() && Sees("Board/Cell 0 0"); }, 5);
    const ConnectGrid plan = FindLongestChain(board.GetGrid());
    for (const ConnectCell cell : plan.GetConnection()) {
        const Object* shown = FindShown(fmt::format("Board/Cell {} {}", cell.posX, cell.posY));
        if (!shown) break;  // a lesson has closed the board
        PutFinger(shown->Get<Box>()->GetScreenArea().Center());
        co_await Seconds(0.2f);
    }
    LiftFinger();
    co_await Seconds(0.2f);
}

Routine LeaveBoard() { return Press("Statistics/Stats"); }

Routine PlayBoard() {
    co_await Press("Statistics/Collect");
    for (int chain = 0; chain < chainsAtOnce; ++chain) co_await DrawChain();
    co_await LeaveBoard();
}

Routine TakeCollectionLevels() {
    co_await Press("Side buttons/Collection");
    co_await Press("Collection/Upgrade all");
}

Reading SumCollectionLevels(const PlayerGameplayDataInstance& player) {
    int levels = 0;
    for (const auto& entry : player.ZombieCollectionInstanceList) levels += entry->Level;
    return levels;
}

const RegisteredReading collection("collection", "the sum of all levels in the zombie collection",
                                   OfPlayer(SumCollectionLevels));
const RegisteredCommand chain("chain", "draws a long chain on the open board",
                              [](const Words&) { return Perform(DrawChain()); });

// Varies the kills, so that some looks in the collection are unknown, some known and some levelled up.
const RegisteredRichShare richCollection("collection", [] {
    int kills = 0;
    for (const auto& entry : GetPlayerData()->ZombieCollectionInstanceList) {
        entry->defeatedTimes = (kills += 47) % 188;
        entry->Level = entry->defeatedTimes >= 60 ? 2 : 0;
    }
});

const RegisteredHabit habits[] = {
    {"board", 600, [] { return FeatureLock{noticedAt}.IsOpen(); }, PlayBoard},
    {"board left open", 5, [] { return Sees("Board/Cell 0 0"); }, LeaveBoard},
    {"collection", 300, [] { return IsBadgeOn("Collection") && Sees("Side buttons/Collection"); },
     TakeCollectionLevels},
};

}  // namespace
