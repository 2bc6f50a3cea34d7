#include "rewards/reward_pieces.h"

#include "engine/interface/controls.h"
#include "main_mode.h"
#include "records/player/resource_kinds.h"
#include "widgets/simple_panel.h"

namespace {

using RewardPiecesTest = MainModeTest;

TEST_F(RewardPiecesTest, TheCountersComeInFrontOfAWindowWhileRewardsFlyToThem) {
    const Object& gems = *FindShown("More gems")->GetParent();
    const Label& amount = *gems.GetInChildren<Label>();
    const auto isRaised = [&] { return FindShown("More gems")->GetWorldPosition().y < 70; };
    OpenScreen("Mailbox");
    PlayOn(0.5);
    const Object& mailbox = *FindShown("Mailbox");
    const std::string before = amount.text;

    AddResource({kinds::gems, 100});
    FlyReward(kinds::gems->resourceIcon, mailbox);
    PlayOn(0.5);
    EXPECT_TRUE(isRaised());
    EXPECT_GT(gems.GetInParents<Canvas>()->sortOrder, mailbox.Get<Canvas>()->sortOrder);
    EXPECT_NE(FindObstacle("More gems"), "") << "touches are meant for the window";
    EXPECT_EQ(amount.text, before) << "the icons are still on their way";
    PlayOn(0.5);
    EXPECT_EQ(amount.text, std::to_string(GetOwned(kinds::gems).amountInteger));
    PlayOn(1.5);
    EXPECT_FALSE(isRaised());

    FlyReward(kinds::bossKeys->resourceIcon, mailbox);  // into the bag
    PlayOn(0.5);
    EXPECT_TRUE(isRaised());
    CloseScreen("Mailbox");
    PlayOn(0.3);
    EXPECT_FALSE(isRaised());
    EXPECT_EQ(FindObstacle("More gems"), "");
}

}  // namespace
