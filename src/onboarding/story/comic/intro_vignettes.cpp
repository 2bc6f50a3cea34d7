#include "onboarding/story/comic/intro_vignettes.h"

#include "engine/random.h"
#include "onboarding/story/comic/comic_pieces.h"
#include "onboarding/story/comic/comic_vignette.h"
#include "records/visuals/skins.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/sounds.h"

namespace {

constexpr Color white, unseen = white.WithAlpha(0);
constexpr Color poison = Color::Hex(0x9DFF5A), lampLight = Color::Hex(0xFFD98A),
                farSide = Color::Hex(0xCFC0D0);

using Look = NamedAsset<ModularZombieSkinSO>;
const Look townsfolk[] = {Look("shambler_1"), Look("shambler_2"), Look("shambler_3")};

const Sound purr("cat_purr"), meow("cat_meow"), roar("cat_roar"), scratch("cat_scratch"),
    punch("glove_punch");
const Sound hum("saucer_hum"), beamSound("saucer_beam"), zap("web_zap"), giggle("alien_giggle");
const Sound knock("glass_knock"), shatter("glass_shatter"), crash("bomb_blast"), groan("zombie_appear_1");
const Sound reload("weapon_reload");

// --- The cast ---

Object& AddSaucer(Parent parent, const Spot& spot) {
    Object& flight = AddJoint(parent, spot);
    ComicPiece& hull = AddPiece(flight, "comic_cast/saucer");
    Blink(AddPiece(hull, "comic_cast/saucer_lights"), 0.3f);
    Sway(hull, 2.5f, 0.9f);
    return flight;
}

// Adds a dangling cat that kicks. Each swing of a leg takes about `kickSeconds`. Returns its head.
ComicPiece& AddDanglingCat(Object& cat, float kickSeconds) {
    Sway(AddPiece(cat, "comic_cast/cat_tail", {26, 92, 0.85f, 22}), 18, kickSeconds * 1.7f);
    for (const float side : {-1.0f, 1.0f}) {
        Sway(AddPiece(cat, "comic_cast/cat_leg", {side * 28, 92, 1, side * -18}), 22, kickSeconds);
        Sway(AddPiece(cat, "comic_cast/cat_leg", {side * 36, 24, 1, side * -85}), side * 24,
             kickSeconds * 0.8f);
    }
    AddPiece(cat, "comic_cast/cat_belly");
    return AddPiece(cat, "comic_cast/cat_scared", {0, -44});
}

void AddRisingRings(Parent parent, const Spot& foot, float height) {
    for (int i = 0; i < 3; ++i)
        Drift(AddPiece(parent, "comic_cast/ring", foot), {0, -height}, 1.5f, i * 0.5f);
}

// --- The panels ---

class Vignette_CatSleeping : public ComicVignette {
    void Build(Object& picture) override {
        AddPiece(picture, "comic_sets/house");
        houseLight = &AddPiece(picture, "comic_sets/house_light", {}, lampLight);
        Box& room = AddBox(picture, {Middle(268, -72), Middle(266, -23)}, "Room");
        room.clips = true;
        AddComicHero(room, {-36, 196, 1.05f}).Show(GetStoryHero());
        AddPiece(picture, "comic_sets/window");
        AddPiece(picture, "comic_cast/pot", {-212, 110, 0.8f});
        love = &AddJoint(picture, {0, -50});
        Drift(AddPiece(*love, "comic_cast/heart"), {10, -70}, 1.25f, 0);
        alarm = &AddNoise(picture, "!", {5, -96, 1.6f, 12}, theme::danger);
        alarm->SetActive(false);

        Object& cat = AddJoint(picture, {30, 114, 0.85f});
        Sway(AddPiece(cat, "comic_cast/cat_tail", {84, -16, 0.9f, 100}), 14, 0.9f);
        Throb(AddPiece(cat, "comic_cast/cat_curled"), {0.01f, 0.07f}, 0.9f);
        AddPiece(cat, "comic_cast/collar", {-52, -6, 0.9f, -8});
        head = &AddPiece(cat, "comic_cast/cat_asleep", {-58, -52, 0.8f, -8});
        zEmitter = &AddJoint(picture, {70, 10});
        for (int i = 0; i < 3; ++i)
            Drift(AddNoise(*zEmitter, "Z", {0, 0, 0.8f, 12}, white), {90, -120}, 1.8f, i * 0.6f);

        alienLight = &AddPiece(picture, "comic_sets/house_beam", {190, -118}, unseen);
        saucer = &AddSaucer(picture, {380, -210, 0.45f, 14});
    }

    Routine PlayTimeline() override {
        ShowVignette();
        PlayOneShotMiddle(purr);
        co_await Seconds(1.25f);
        houseLight->color = {230, 255, 153, 255};
        love->SetActive(false);
        PlayOneShotMiddle(hum);
        tween::MoveLocal(*saucer, {194, -140}, 1).SetEase(Ease::OutBack);
        co_await Seconds(1);
        tween::To(*alienLight, alienLight->color, white, 0.5f).OnComplete([light = alienLight] {
            tween::To(*light, light->color, white.WithAlpha(0.6f), 0.5f).Yoyo();
        });
        zEmitter->SetActive(false);
        head->picture = "comic_cast/cat_startled";
        tween::MoveLocalY(head->GetObject(), -68, 0.2f).SetEase(Ease::OutBack);
        SpringUp(*alarm);
        co_await Seconds(1.25f);
    }

    ComicPiece *houseLight = nullptr, *alienLight = nullptr, *head = nullptr;
    Object *zEmitter = nullptr, *saucer = nullptr, *love = nullptr, *alarm = nullptr;
};

class Vignette_UFOAboveCity : public ComicVignette {
    void Build(Object& picture) override {
        AddPiece(picture, "comic_sets/city");
        AddPiece(picture, "comic_sets/beam", {0, -70}, white.WithAlpha(0.45f));
        ufoLightStrong = &AddPiece(picture, "comic_sets/beam", {0, -70});
        ufoLightStrong->fill = 0;
        abducingBeam = &AddJoint(picture, {});
        catUp = &AddJoint(picture, {0, 120, 0.36f});
        AddDanglingCat(*catUp, 0.2f);
        Sway(*catUp, 20, 0.8f);
        Hover(AddSaucer(picture, {0, -104, 0.9f}), {0, 8}, 1.1f);
    }

    Routine PlayTimeline() override {
        ShowVignette();
        co_await Seconds(0.5f);
        PlayOneShotMiddle(beamSound);
        AddRisingRings(*abducingBeam, {0, 160, 0.5f}, 190);
        tween::MoveLocalY(*catUp, 20, 2.5f);
        tween::To(*ufoLightStrong, ufoLightStrong->fill, 1, 4).SetEase(Ease::InSine);
        co_await Seconds(1.5f);
    }

    ComicPiece* ufoLightStrong = nullptr;
    Object *abducingBeam = nullptr, *catUp = nullptr;
};

class Vignette_UFOAbductingZoom : public ComicVignette {
    void Build(Object& picture) override {
        AddPiece(picture, "comic_sets/high_up");
        AddRisingRings(picture, {0, 230, 1.1f}, 370);
        Sway(AddPiece(picture, "comic_cast/pot", {-126, 130, 0.8f, -25}), 20, 1.1f);
        Sway(AddPiece(picture, "comic_cast/fish_bone", {124, -84, 0.8f, 30}), 30, 0.9f);
        cat = &AddJoint(picture, {0, 60});
        AddDanglingCat(*cat, 0.16f);
        Sway(*cat, 7, 0.7f);
        collar = &AddPiece(picture, "comic_cast/lost_collar", {0, 70}).GetObject();
        AddSaucer(picture, {0, -232, 1.35f});
        cry = &AddNoise(picture, "MEOW?!", {-20, 200, 1, -7}, white);
    }

    Routine PlayTimeline() override {
        ShowVignette();
        PlayOneShotHigh(meow);
        SpringUp(*cry);
        tween::MoveLocalY(*cat, -4, 1.5f);
        tween::MoveLocal(*collar, {132, 140}, 1.5f);
        tween::Rotate(*collar, 385, 1.5f);
        co_await Seconds(1.5f);
    }

    Object *cat = nullptr, *collar = nullptr, *cry = nullptr;
};

class Vignette_LabExperiment : public ComicVignette {
    void Build(Object& picture) override {
        labToEnlight = &AddPiece(picture, "comic_sets/lab", {}, Color::Hex(0x606888));
        aura = &AddPiece(picture, "comic_cast/glow", {0, -30, 1.3f}, poison.WithAlpha(0));
        Object& floating = AddJoint(picture, {0, -14, 0.86f});
        cat = &AddDanglingCat(floating, 0.9f);
        cat->picture = "comic_cast/cat_startled";
        Hover(floating, {0, -14}, 1.2f);
        for (int i = 0; i < 7; ++i) {
            const Spot spot = {-72 + i * 24.0f, 160, RandomFloat(0.6f, 1.2f)};
            Drift(AddPiece(picture, "comic_cast/bubble", spot), {0, -320}, RandomFloat(1.4f, 2.4f),
                  RandomFloat(0, 1));
        }
        sparks = &AddPiece(picture, "comic_sets/sparks", {}, unseen);
        AddPiece(picture, "comic_sets/tank");
        noise = &AddNoise(picture, "BZZZT!", {-176, -190, 0.85f, -10}, theme::number);
        noise->SetActive(false);

        enemiesApproaching = {&AddAlien(picture, -440, "comic_cast/pincers", {16, -84, 0.9f, -20}),
                              &AddAlien(picture, 460, "comic_cast/syringe", {-14, -90, 0.85f, 18})};
    }

    static Object& AddAlien(Object& picture, float x, const char* tool, const Spot& hand) {
        ComicPiece& alien = AddPiece(picture, "comic_cast/alien", {x, 240, 0.95f});
        Sway(AddPiece(alien, tool, hand), 6, 0.3f);
        Sway(alien, 3, 0.22f);
        return alien.GetObject();
    }

    Routine PlayTimeline() override {
        ShowVignette();
        co_await Seconds(1.25f);
        cat->picture = "comic_cast/cat_trance";
        sparks->color = white;
        Blink(*sparks, 0.07f);
        SpringUp(*noise);
        Jolt(8);
        PlayOneShotHigh(zap);
        co_await Seconds(0.25f);
        tween::To(*labToEnlight, labToEnlight->color, white, 2);
        tween::To(*aura, aura->color, poison, 2);
        co_await Seconds(1);
        PlayOneShotMiddle(giggle);
        for (Object* alien : enemiesApproaching)
            tween::MoveLocalX(*alien, alien->position.x < 0 ? -204 : 208, 1.3f);
        co_await Seconds(1.35f);
        cat->picture = "comic_cast/cat_angry";
        tween::PunchScale(cat->GetObject(), {0.25f, 0.25f}, 0.3f, 2, 0);
        co_await Seconds(0.4f);
    }

    std::vector<Object*> enemiesApproaching;
    ComicPiece *cat = nullptr, *labToEnlight = nullptr, *aura = nullptr, *sparks = nullptr;
    Object* noise = nullptr;
};

class Vignette_LabFight : public ComicVignette {
    static constexpr const char* particlesList[] = {"POW!", "BAM!", "HISS!", "OW!", "WHAP!"};
    static constexpr Vec2 leftUp = {-130, 20}, rightDown = {130, 90};
    static constexpr int heardBlows = 5;

    void Build(Object& picture) override {
        AddRays(picture, Color::Hex(0xFFC93A), Color::Hex(0xF7962E));
        cloudFightBattlePaws = &AddJoint(picture, {0, 10});
        Object& cloud = *cloudFightBattlePaws;
        for (const float angle : {-62.0f, 108.0f})
            Sway(AddPiece(cloud, "comic_cast/cat_swipe", {0, 0, 1.25f, angle}), 16, 0.13f);
        for (const float angle : {-112.0f, 78.0f})
            Sway(AddPiece(cloud, "comic_cast/alien_arm", {0, 0, 1.3f, angle}), 12, 0.17f);
        Hover(AddPiece(cloud, "comic_cast/alien_dizzy", {120, -84, 0.62f, 35}), {22, -24}, 0.24f);
        Hover(AddPiece(cloud, "comic_cast/alien_dizzy", {-116, 86, 0.55f, -140}), {-20, 20}, 0.3f);
        ComicPiece& dust = AddPiece(cloud, "comic_sets/scuffle", {0, 0, 0.92f});
        Sway(dust, 5, 0.11f);
        Hover(AddPiece(cloud, "comic_cast/cat_roaring", {-24, -66, 0.72f, -12}), {10, -16}, 0.19f);
        for (int i = 0; i < 4; ++i) {
            const Vec2 way = {i % 2 ? 230.0f : -230.0f, i < 2 ? -130.0f : 110.0f};
            Drift(AddPiece(cloud, "comic_cast/star"), way, 0.7f, i * 0.17f);
        }
    }

    Routine PlayTimeline() override {
        SpringUp(*cloudFightBattlePaws);
        ShowVignette();
        PlayOneShotHigh(scratch);
        co_await Seconds(1);
        StartRoutine(ShowBlows());
        co_await Seconds(1);
    }

    // Shows blows for as long as the page is open, but plays a sound only for the first ones.
    Routine ShowBlows() {
        for (int blow = 0;; ++blow) {
            const Spot spot = {RandomFloat(leftUp.x, rightDown.x), RandomFloat(leftUp.y, rightDown.y), 0.9f,
                               RandomFloat(-20, 20)};
            ComicPiece& burst = AddPiece(*cloudFightBattlePaws, "comic_cast/burst", spot, theme::danger);
            AddNoise(burst, particlesList[RandomInt(0, std::ssize(particlesList))], {0, 0, 0.66f}, white);
            SpringUp(burst);
            tween::Scale(burst.GetObject(), 0, 0.12f).SetDelay(0.36f);
            DestroyAfter(burst.GetObject(), 0.5f);
            if (blow < heardBlows) PlayOneShotMiddle(blow % 2 ? scratch : punch);
            co_await Seconds(0.25f);
        }
    }

    Object* cloudFightBattlePaws = nullptr;
};

class Vignette_LabBreaking : public ComicVignette {
    void Build(Object& picture) override {
        AddRays(picture, Color::Hex(0xC8385A), Color::Hex(0x8E2850));
        AddPiece(picture, "comic_cast/glow", {}, poison.WithAlpha(0.7f));
        cat = &AddJoint(picture, {0, 20, 0.9f});
        AddPiece(*cat, "comic_cast/cat_belly", {0, 50, 1.5f});
        head = &AddPiece(*cat, "comic_cast/cat_smug", {0, 0, 1.2f});
        for (const float side : {-1.0f, 1.0f}) {
            paws.push_back(
                &AddPiece(*cat, "comic_cast/cat_paw", {side * 126, 62, 0.8f, side * 14}).GetObject());
        }
        glass2 = &AddPiece(picture, "comic_sets/pane");
        noise = &AddNoise(picture, "KRAK!", {126, -122, 1.05f, 9}, theme::number);
        noise->SetActive(false);
        redFlash = &AddImage(picture, Fill(), "", theme::danger.WithAlpha(0));
    }

    Routine PlayTimeline() override {
        ShowVignette();
        co_await Seconds(0.5f);
        head->picture = "comic_cast/cat_angry";
        for (Object* paw : paws) {
            Strike(*paw);
            co_await Seconds(0.5f);
        }
        BreakOut();
        co_await Seconds(0.75f);
    }

    void Strike(Object& paw) {
        tween::Scale(paw, 1.15f, 0.12f).SetEase(Ease::OutBack);
        SpringUp(AddPiece(*glass2, "comic_sets/crack", {paw.position.x * 0.9f, 66, 1, paw.position.x}));
        PlayOneShotHigh(knock);
        Flash();
    }

    void BreakOut() {
        head->picture = "comic_cast/cat_roaring";
        cat->SetSiblingIndex(-3);  // in front of the pane, but behind the lettering and the flash
        tween::Scale(*cat, 1.15f, 0.2f).SetEase(Ease::OutBack);
        Sway(*head, 3, 0.12f);
        DestroyChildren(glass2->GetObject());
        glass2->picture = "comic_sets/broken_pane";
        for (int i = 0; i < 12; ++i) {
            Object& shard =
                AddPiece(AddJoint(*glass2, {0, 0, 1, i * 30.0f}), "comic_cast/shard", {100}).GetObject();
            tween::MoveLocalX(shard, 340, RandomFloat(0.5f, 1.1f));
            tween::Rotate(shard, RandomFloat(-400, 400), 1);
        }
        SpringUp(*noise);
        PlayOneShotHigh(shatter);
        PlayOneShotMiddle(roar);
        Flash();
        Jolt(12);
    }

    void Flash() {
        tween::Kill(*redFlash);
        redFlash->color = theme::danger;
        tween::To(*redFlash, redFlash->color, theme::danger.WithAlpha(0), 0.5f).SetEase(Ease::OutCubic);
        tween::ShakePosition(glass2->GetObject(), 0.5f, {10, 10}, 3);
    }

    std::vector<Object*> paws;
    ComicPiece *head = nullptr, *glass2 = nullptr;
    Image* redFlash = nullptr;
    Object *cat = nullptr, *noise = nullptr;
};

class Vignette_Freedom : public ComicVignette {
    void Build(Object& picture) override {
        AddPiece(picture, "comic_sets/crash_site");
        for (int i = 0; i < 4; ++i) {
            Drift(AddPiece(picture, "comic_cast/puff", {-190, -40, 1.3f}, poison.WithAlpha(0.8f)),
                  {110 + i * 50.0f, -170}, 2.4f, i * 0.6f);
        }
        AddPiece(picture, "comic_sets/wreck", {-200, -34});
        followers = &AddJoint(picture, {-150, 0});
        followers->Get<Box>()->alpha = 0;
        AddFollower(townsfolk[2], {24, 150, 0.6f}, "ANIM_Z_Walk_2");
        AddFollower(townsfolk[1], {-190, 196, 0.66f}, "ANIM_Z_Walk_3");
        AddFollower(townsfolk[0], {-76, 200, 0.68f}, "ANIM_Z_Walk_1");
        BuildCat(picture);
        glare = &AddPiece(picture, "comic_cast/glow", {-160, 0, 2.2f});
    }

    void AddFollower(ModularZombieSkinSO* skin, const Spot& spot, const char* motion) {
        AddComicZombie(*followers, skin, spot, motion).isMirrored = true;
        Drift(AddPiece(*followers, "comic_cast/ring", {spot.x, spot.y - 150, 0.42f}, poison), {0, -40}, 1, 0);
    }

    void BuildCat(Object& picture) {
        cat = &AddJoint(picture, {-160, -20, 0.35f});
        AddPiece(*cat, "comic_cast/shadow", {0, 88});
        Blink(AddPiece(*cat, "comic_cast/glow", {20, -20, 0.9f}, poison), 0.8f);
        Sway(AddPiece(*cat, "comic_cast/cat_tail", {-70, -14, 1, -50}), 12, 0.5f);
        legs = {&AddPiece(*cat, "comic_cast/cat_leg", {-36, 14}, farSide),
                &AddPiece(*cat, "comic_cast/cat_leg", {56, 14}, farSide),
                &AddPiece(*cat, "comic_cast/cat_leg", {34, 18}),
                &AddPiece(*cat, "comic_cast/cat_leg", {-58, 18})};
        AddPiece(*cat, "comic_cast/cat_side");
        Sway(AddPiece(*cat, "comic_cast/cat_smug", {72, -54, 0.9f}), 3, 0.5f);
    }

    Routine PlayTimeline() override {
        ShowVignette();
        PlayOneShotHigh(crash);
        Jolt(12);
        co_await Seconds(0.75f);
        std::vector<Tween> walk;
        for (ComicPiece* leg : legs) walk.push_back(Sway(*leg, walk.size() % 2 ? 26 : -26, 0.16f));
        tween::Scale(*cat, 0.98f, 1.25f).SetEase(Ease::Linear);
        tween::MoveLocal(*cat, {168, 96}, 1.25f).SetEase(Ease::Linear);
        tween::To(*glare, glare->color, unseen, 1);
        tween::MoveLocalX(*followers, -50, 1.75f);
        tween::To(*followers->Get<Box>(), &Box::alpha, 1.0f, 0.3f).SetDelay(0.5f);
        co_await Seconds(1.25f);
        for (Tween& step : walk) step.Kill();
        for (ComicPiece* leg : legs) tween::Rotate(leg->GetObject(), 0, 0.1f);
        PlayOneShotMiddle(groan);
        co_await Seconds(0.5f);
    }

    std::vector<ComicPiece*> legs;
    Object *cat = nullptr, *followers = nullptr;
    ComicPiece* glare = nullptr;
};

void DrawSearch(Object& picture) {
    AddPiece(picture, "comic_sets/wall");
    ComicPiece& poster = AddPiece(picture, "comic_sets/poster", {70, -98, 0.98f, 6});
    AddNoise(poster, "LOST", {0, -68, 0.5f}, theme::danger);
    AddPiece(poster, "comic_cast/collar", {0, 38, 0.55f});
    AddPiece(poster, "comic_cast/cat_asleep", {0, 10, 0.52f});
    AddComicHero(picture, {-70, 236, 1.12f}).ShowPortrait(GetStoryHero());
    Sway(AddPiece(picture, "comic_sets/claw", {134, 158, 0.9f, -24}), 9, 0.5f);
    Sway(AddPiece(picture, "comic_sets/claw", {70, 196, 0.8f, -8}), 9, 0.65f);
    PlayOneShotHigh(reload);
}

}  // namespace

std::vector<ComicVignette*> LayOutIntroComic(Object& sheet) {
    auto& search = AddVignette<Vignette_RudoreStatic>(sheet, At(716, 1356, 340, 430), DrawSearch);
    search.delayFinish = 3.5f;  // time to take in the whole page
    return {&AddVignette<Vignette_CatSleeping>(sheet, At(24, 24, 570, 410)),
            &AddVignette<Vignette_UFOAboveCity>(sheet, At(606, 24, 450, 410)),
            &AddVignette<Vignette_UFOAbductingZoom>(sheet, At(24, 448, 400, 520)),
            &AddVignette<Vignette_LabExperiment>(sheet, At(436, 448, 620, 520)),
            &AddVignette<Vignette_LabFight>(sheet, At(24, 982, 510, 360)),
            &AddVignette<Vignette_LabBreaking>(sheet, At(546, 982, 510, 360)),
            &AddVignette<Vignette_Freedom>(sheet, At(24, 1356, 680, 430)),
            &search};
}
