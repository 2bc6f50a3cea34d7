#include "framework/unused/pooling.h"

#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "platform/log.h"

namespace {

struct Avatar : IPooleable {
    int resets = 0;
    void ResetCharacter() override { ++resets; }
};

TEST(GlobalPoolingManager, GivesTheSameCharacterAgain) {
    const RegisteredPrefab avatar("avatar", [](Object& object) { object.Add<Avatar>(); });
    const Prefab prefab("avatar");
    auto& pool = Create("pool", nullptr).Add<GlobalPoolingManager>();
    Object& frame = Create("frame", nullptr);

    std::vector<IPooleable*> taken;
    for (int i = 0; i < 11; ++i) taken.push_back(pool.GetCharacterOfType(prefab, &frame));
    EXPECT_EQ(taken[0]->GetObject().GetParent(), &frame);
    for (IPooleable* character : taken) character->Release();
    EXPECT_FALSE(taken[9]->GetObject().IsActive());
    EXPECT_FALSE(taken[10]->IsAlive());

    const int errors = CountLoggedErrors();
    taken[9]->Release();
    EXPECT_EQ(CountLoggedErrors(), errors + 1);

    auto& container = Create("container", nullptr).Add<IPooleablesContainer>();
    auto* again = static_cast<Avatar*>(container.GetPooledCharacter(prefab));
    EXPECT_EQ(again, taken[9]);
    EXPECT_EQ(again->resets, 2);
    EXPECT_TRUE(again->IsActive());

    container.CurrentPooleable = again;
    Destroy(container.GetObject());
    EXPECT_FALSE(again->GetObject().IsActive());
    Destroy(pool.GetObject());
    EXPECT_FALSE(again->IsAlive());
    UnloadEverything();
}

}  // namespace
