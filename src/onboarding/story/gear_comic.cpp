#include "onboarding/story/gear_comic.h"

#include "engine/interface/screens.h"
#include "onboarding/story/comic/comic_page.h"
#include "onboarding/story/comic/comic_pieces.h"
#include "records/characters/gear.h"
#include "records/visuals/skins.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/canvas_order.h"
#include "widgets/sounds.h"

namespace {

constexpr float fadeSeconds = 0.3f, secondsEach = 1.7f;

const NamedAsset<GearSO> weakGun("pistol"), strongGun("minigun"), fineGun("laser"),
    rareGun("rocket_launcher");
const NamedAsset<ModularZombieSkinSO> brute("brute"), shambler("shambler_1"), otherShambler("shambler_2");
const Sound plink("shield_block"), plane("plane_pass"), opening("chest_open"), blast("bomb_blast");

void DrawWeakGun(Object& picture) {
    AddPiece(picture, "gear_comic/street");
    AddComicHero(picture, {-310, 178, 1.05f}).Show(GetStoryHero(), weakGun);
    Drift(AddPiece(picture, "gear_comic/drop", {-400, -70, 1.3f}), {-20, 50}, 0.8f, 0);
    AddComicZombie(picture, brute, {280, 190, 1}, "ANIM_Z_Idle_1");
    Drift(AddPiece(picture, "gear_comic/pea", {-150, 70}), {300, -10}, 0.5f, 0);
    Drift(AddPiece(picture, "gear_comic/pea", {150, 60, 1, 60}), {-90, 110}, 0.5f, 0.3f);
    Throb(AddNoise(picture, "plink", {30, -20, 0.75f, -10}, theme::text), {0.1f, 0.1f}, 0.25f);
    PlayOneShotUI(plink);
}

void DrawAirdrop(Object& picture) {
    AddPiece(picture, "gear_comic/sky", {0, 0, 1.1f});
    Object& drop = AddPiece(picture, "gear_comic/parachute", {0, -300, 1.15f}).GetObject();
    AddPiece(drop, "gear_comic/crate", {0, 270});
    AddPiece(drop, "gear_comic/lid", {0, 212});
    Sway(drop, 7, 0.9f);
    tween::MoveLocalY(drop, -190, 2.5f);
    PlayOneShotUI(plane);
}

void DrawOpenCrate(Object& picture) {
    AddRays(picture, theme::rare, Color::Hex(0xC79BFF));
    Blink(AddPiece(picture, "comic_cast/glow", {0, 20, 1.5f}, theme::number), 0.6f);
    const std::pair<const GearSO*, Spot> guns[] = {
        {fineGun, {-140, 10, 0.9f, -12}}, {rareGun, {140, 10, 0.9f, 12}}, {strongGun, {0, -140, 1.3f, 16}}};
    for (const auto& [gun, spot] : guns) {
        Object& flight = AddJoint(picture, {0, 170, spot.size, spot.angle});
        Hover(AddImage(flight, Center(220, 220), gun->gearSprite), {0, -12}, 0.6f);
        tween::MoveLocal(flight, {spot.x, spot.y}, 0.6f).SetEase(Ease::OutBack).SetDelay(0.4f);
    }
    AddPiece(picture, "gear_comic/crate", {0, 176, 1.25f});
    AddPiece(picture, "gear_comic/lid", {-160, 190, 1, -62});
    for (int i = 0; i < 5; ++i) {
        Drift(AddPiece(picture, "comic_cast/star", {0, 90}), {-220 + i * 110.0f, -300}, 1.2f, i * 0.24f);
    }
    PlayOneShotUI(opening);
}

void DrawStrongGun(Object& picture) {
    AddRays(picture, Color::Hex(0xE0483E), Color::Hex(0xF7762E));
    Throb(AddPiece(picture, "gear_comic/blast", {-130, 118, 1.3f}), {0, 0.3f}, 0.06f);
    Object& recoil = AddJoint(picture, {});
    AddComicHero(recoil, {-320, 250, 1.45f}).Show(GetStoryHero(), strongGun);
    Hover(recoil, {-8, 0}, 0.06f);
    const std::pair<ModularZombieSkinSO*, Spot> blownAway[] = {{otherShambler, {130, -20, 0.6f, 35}},
                                                               {brute, {250, 210, 0.95f, 28}},
                                                               {shambler, {380, -90, 0.5f, 70}}};
    for (const auto& [skin, spot] : blownAway) {
        Object& flight = AddJoint(picture, {-120, 50});
        AddComicZombie(flight, skin, spot, "ANIM_Z_Walk_1").figure.timeScale = 4;
        tween::MoveLocal(flight, {}, 1.5f).SetEase(Ease::OutCubic);
    }
    Throb(AddNoise(picture, "BRRRRT!", {-130, -210, 1.5f, -7}, theme::number), {0.08f, 0.08f}, 0.08f);
    PlayOneShotUI(blast);
}

std::vector<ComicVignette*> LayOutGearComic(Object& sheet) {
    const auto add = [&](const Place& place, void (*draw)(Object&)) {
        auto& panel = AddVignette<Vignette_RudoreStatic>(sheet, place, draw);
        panel.delayFinish = secondsEach;
        return &panel;
    };
    return {add(At(24, 110, 1032, 430), DrawWeakGun), add(At(24, 554, 510, 560), DrawAirdrop),
            add(At(546, 554, 510, 560), DrawOpenCrate), add(At(24, 1128, 1032, 590), DrawStrongGun)};
}

// Removes itself at the end, even if the lesson that opened it is gone by then.
class GearComic : public Component {
    void Start() override { StartRoutine(Show(*GetObject().Get<ComicPage>())); }

    Routine Show(ComicPage& page) {
        page.canvasComic->alpha = 0;
        tween::To(*page.canvasComic, &Group::alpha, 1.0f, fadeSeconds);
        page.ShowComic();
        co_await Until([&page] { return page.HasEnded(); });
        co_await Seconds(1);
        tween::To(*page.canvasComic, &Group::alpha, 0.0f, fadeSeconds);
        DestroyAfter(GetObject(), fadeSeconds);
    }
};

}  // namespace

Routine PlayGearComic() {
    const Ref<Object> comic = CreateCanvas("Comic", canvas_order::comic, [](Object& canvas) {
        canvas.Add<ComicPage>(LayOutGearComic);
        canvas.Add<GearComic>();
    });
    co_await Until([comic] { return !comic; });
    co_await Seconds(0.2f);
}
