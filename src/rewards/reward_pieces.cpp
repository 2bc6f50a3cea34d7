#include "rewards/reward_pieces.h"

#include "characters/hero_pieces.h"
#include "engine/interface/controls.h"
#include "engine/interface/screens.h"
#include "engine/interface/scroll_fade.h"
#include "records/characters/characters.h"
#include "widgets/canvas_order.h"
#include "widgets/celebration.h"
#include "widgets/resources_receiver_manager.h"

namespace {

// Returns the resource with this icon if the screen has a counter for it, otherwise null.
ResourceConfigurationSO* FindCountedKind(const std::string& icon) {
    const auto* receiver = Singleton<ResourcesReceiverManager>::get();
    if (!receiver) return nullptr;
    for (const auto& [emitter, kind] : receiver->_UIresources) {
        if (kind->resourceIcon == icon) return kind;
    }
    return nullptr;
}

}  // namespace

void RewardPicture::Show(const RewardFace& next) {
    if (next == face) return;
    face = next;
    icon->picture = face.icon;
    amount->text = face.amount;
    DestroyChildren(icon->GetObject());
    if (face.hero) AddHeroHead(*icon, {Stretch(-2, -2), Stretch(-1, -14)}).Show(*face.hero);
}

void RewardPicture::Celebrate(Object* destination) {
    Swell(GetObject(), 0.25f, 0.4f);
    if (!face.hero && !face.isSurprise) FlyReward(face.icon, GetObject(), flyingIcons, destination);
}

RewardPicture& AddRewardPicture(Parent parent, const Place& place, Color color) {
    Frame& frame = AddFrame(parent, place, frames::panel, color, 0.6f);
    frame.receivesTouches = false;
    RewardPicture& picture = frame.GetObject().Add<RewardPicture>();
    picture.frame = &frame;
    AddGlow(frame, Fill(6), Color{}.WithAlpha(0.22f));
    picture.icon = &AddImage(frame, {Stretch(10, 10), Stretch(9, 22)}, "");
    picture.amount = &AddLabel(frame, {Stretch(6, 6), Bottom(6, 34)}, "", {30, theme::text}, Align::Center);
    return picture;
}

void FlyReward(const std::string& icon, const Object& from, int count, Object* destination) {
    const Vec3 start = from.GetWorldPosition();
    if (ResourceConfigurationSO* kind = FindCountedKind(icon))
        return FlyToCounter({kind, 0}, start.Flat(), count);

    Object& canvas = CreateCanvas("Flying reward", canvas_order::flyingResources);
    ParticleImage& icons = AddBox(canvas, Center(10, 10)).GetObject().Add<ParticleImage>();
    icons.picture = icon;
    icons.size = {60, 60};
    icons.burst = count;
    icons.speed = 650;
    icons.attractor = destination ? destination : FindShown("Inventory");
    canvas.Get<Box>()->LayOut();
    icons.GetObject().SetWorldPosition(start);
    icons.Play();
    DestroyAfter(canvas, 2 * icons.seconds);
    if (auto* receiver = Singleton<ResourcesReceiverManager>::get(); receiver && !destination)
        receiver->ExpectIcons();
}

ObtainedReward Portray(const CharacterUnitSO& hero) {
    ObtainedReward reward = ObtainedReward::Named("", hero.nameCharacter);
    reward.furnish = [&hero](Object& place) {
        AddHeroHead(AddTile(place, Fill(), FindGroundColor(*hero.roleCharacter), "").frame, Fill(6))
            .Show(hero);
    };
    return reward;
}

ScrollRoom AddScrollRoom(Parent parent, const Place& place) {
    Box& window = AddBox(parent, place, "Scroll view");
    window.clips = true;
    ScrollView& view = window.GetObject().Add<ScrollView>();
    Box& content = AddBox(window, {Stretch(), Top(0, 0)}, "Content");
    AddScrollFade(view);
    return {view, content};
}
