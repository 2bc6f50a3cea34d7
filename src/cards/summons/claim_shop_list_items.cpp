#include "cards/summons/claim_shop_list_items.h"

#include <algorithm>
#include <climits>

#include "engine/clock.h"
#include "engine/interface/particle_image.h"
#include "engine/objects/tween.h"
#include "records/player/player_cards.h"
#include "widgets/card_view.h"
#include "widgets/celebration.h"
#include "widgets/small_components.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

// The fewer the cards, the larger.
struct GridShape {
    int mostCards, columns;
    float cardSize;
};
constexpr GridShape gridShapes[] = {{1, 1, 400}, {16, 4, 226}, {INT_MAX, 5, 178}};
constexpr float starSize = 460;
constexpr float gap = 26, gridRim = 40;

constexpr float firstWaitSeconds = 0.25f;
constexpr float chargeSeconds = 0.2f;        // for each tier that the chest's light climbs
constexpr float wholeDealSeconds = 1.1f;     // shared out over the cards,
constexpr float slowestCardSeconds = 0.06f;  // but a few are not dragged out
constexpr float flightSeconds = 0.22f;
constexpr float shineSeconds = 0.16f;  // an Epic or better that he has already
constexpr float suspenseSeconds = 0.34f, starSeconds = 0.9f;
constexpr float tremblingSeconds = 10;      // longer than any dealing
constexpr float trembling = 7, quake = 30;  // units

const Sound chargeSound("summon_charge"), burstSound("summon_jingle"), suspenseSound("summon_suspense");
const Sound tierSounds[] = {Sound("card_deal"),   Sound("summon_uncommon"),  Sound("summon_rare"),
                            Sound("summon_epic"), Sound("summon_legendary"), Sound("summon_mythic")};

void PlaySoundOf(const ICard& card) {
    PlayOneShotUI(tierSounds[std::clamp<int>(card.Tier(), 1, std::size(tierSounds)) - 1]);
}

// The summon has given him the first copy, and only that.
bool DeservesTheStage(const ICard& card) {
    const auto owned = FindPlayerCard(card.Model());
    return card.Tier() >= RaritySO::Epic && owned && owned->Level->IsLockedForSummonComparison();
}

// He has no copies but those of this summon, and this is the first of them.
bool IsNew(const Cards& cards, int index) {
    const ICardModel* model = cards[index]->Model();
    const auto owned = FindPlayerCard(model);
    return owned && owned->Level->currentLevel < 2 &&
           owned->Level->currentAmount <= std::ranges::count(cards, model, &ICard::Model) &&
           std::ranges::find(cards, model, &ICard::Model) == cards.begin() + index;
}

Place Around(Vec2 middle, float size) { return {Middle(size, middle.x), Top(middle.y - size / 2, size)}; }

}  // namespace

void ClaimShopListItems::Wake() {
    shaken = &AddBox(*this, Fill(), "Cards").GetObject();
    const ScrollParts scroll = AddScrollList(*shaken, Fill());
    scrollRect = &scroll.view;
    grid = &AddBox(scroll.content, {Stretch(), Top(0, 0)}, "Grid");
    lights = &AddBox(*grid, Fill(), "Lights").GetObject();
    dealt = &AddBox(*grid, Fill(), "Dealt").GetObject();
    BuildStage();
    flash = &AddImage(*this, Fill(), "", Color{}.WithAlpha(0));

    Button& tap = AddBareButton(*this, "Hurry", Fill());
    tap.OnClick.Add(*this, [this] { isHurried = true; });
    hurry = &tap.GetObject();
    Clear();
}

void ClaimShopListItems::BuildStage() {
    stage = &AddBox(*this, Fill(), "Stage");
    shade = &AddImage(*stage, Fill(), "", theme::curtain.WithAlpha(0.8f));
    glow = &AddImage(*stage, Center(900, 900), "summons/glow");
    rays = &AddImage(*stage, Center(500, 500), "summons/rays");
    rays->GetObject().Add<RotateZ>().rotationSpeed = 5;
    burst = &AddSparkles(*stage, Center(10, 10), 36, 1700, theme::text);
    burst->size = {72, 72};
    chest = &AddImage(*stage, Center(480, 480), "");
    star = &AddCardPicture(*stage, Center(starSize, starSize));
    starRarity =
        &AddLabel(*stage, {Stretch(40, 40), Middle(100, -330)}, "", {84, theme::text}, Align::Center);
    starRarity->capitals = true;
    starName = &AddLabel(*stage, {Stretch(40, 40), Middle(80, 350)}, "", {62, theme::text}, Align::Center);
}

void ClaimShopListItems::Clear() {
    dealing.Stop();
    DestroyChildren(*lights);
    DestroyChildren(*dealt);
    tween::Kill(*scrollRect);
    scrollRect->SetNormalizedPosition(1);
    tween::Kill(*stage);
    stage->alpha = 0;
    hurry->SetActive(false);
    isHurried = false;
}

void ClaimShopListItems::Deal(const Cards& drawn, Opening opening) {
    Clear();
    cards = drawn;
    if (!cards.empty()) dealing = StartRoutine(SetupSequence(opening));
}

// --- The course of a summon ---

Routine ClaimShopListItems::SetupSequence(Opening opening) {
    hurry->SetActive(true);
    const int count = static_cast<int>(cards.size());
    LayOutGrid();
    if (opening == Opening::Chest) {
        co_await OpenChest();
    } else {
        PlayOneShotUI(burstSound);
        co_await Pause(firstWaitSeconds);
    }
    ShakeCardsContainer(tremblingSeconds, trembling);
    for (int i = 0; i < count; ++i) {
        const ICard& card = *cards[i];
        if (DeservesTheStage(card)) {
            co_await Celebrate(card);
        } else {
            PlaySoundOf(card);
        }
        AddItem(i);
        co_await Pause(card.Tier() >= RaritySO::Epic
                           ? shineSeconds
                           : std::min(wholeDealSeconds / static_cast<float>(count), slowestCardSeconds));
    }
    co_await Pause(flightSeconds);
    ShakeCardsContainer(0, 0);
    hurry->SetActive(false);
    ItemListShowed.Raise();
}

void ClaimShopListItems::LayOutGrid() {
    const int count = static_cast<int>(cards.size());
    const GridShape& shape = *std::ranges::find_if(
        gridShapes, [count](const GridShape& shape) { return count <= shape.mostCards; });
    columns = shape.columns;
    cardSize = shape.cardSize;

    Box& screen = *GetObject().GetInParents<Canvas>()->GetObject().Get<Box>();
    screen.LayOut();
    const float height = static_cast<float>((count + columns - 1) / columns) * (cardSize + gap) - gap;
    gridTop = std::max((GetObject().Get<Box>()->size.y - height) / 2, gridRim);
    grid->SetPlace({Stretch(), Top(0, gridTop + height + gridRim)});
    screen.LayOut();
}

// Its light climbs through the rarities up to the best card that it holds.
Routine ClaimShopListItems::OpenChest() {
    std::vector<RaritySO*> climb = AllAssets<RaritySO>();
    const int best = std::ranges::max(cards, {}, &ICard::Tier)->Tier();
    std::erase_if(climb, [best](const RaritySO* rarity) { return rarity->tierRarity > best; });
    std::ranges::sort(climb, {}, &RaritySO::tierRarity);

    for (Component* part : std::initializer_list<Component*>{shade, star, starName, starRarity})
        part->GetObject().SetActive(false);
    chest->GetObject().SetActive(true);
    chest->picture = "chests/summon";
    stage->alpha = 1;
    for (const RaritySO* rarity : climb) {
        const auto tier = static_cast<float>(rarity->tierRarity);
        glow->color = rays->color = rarity->colorRarity;
        tween::Kill(rays->GetObject());
        rays->GetObject().scale = Vec2{1, 1} * (0.9f + 0.25f * tier);
        tween::Scale(rays->GetObject(), 1.2f + 0.25f * tier, chargeSeconds);
        Swell(chest->GetObject(), 0.1f + 0.04f * tier, chargeSeconds);
        chest->GetObject().angle = (rarity->tierRarity % 2 ? 1 : -1) * (4 + 2 * tier);
        tween::Rotate(chest->GetObject(), 0, chargeSeconds).SetEase(Ease::OutElastic);
        if (isHurried) continue;
        PlayOneShotUI(chargeSound);
        VibrationManager::Light();
        co_await Pause(chargeSeconds);
    }

    chest->picture = "chests/summon_open";
    Swell(chest->GetObject(), 0.4f);
    PlayOneShotUI(burstSound);
    VibrationManager::Medium();
    burst->Play();
    Flash(glow->color, 0.55f);
    co_await Pause(chargeSeconds);
    tween::To(*stage, &Box::alpha, 0.0f, 0.35f).SetEase(Ease::InQuad);
}

// Everything holds still, a shadow grows, and turns out to be the new card.
Routine ClaimShopListItems::Celebrate(const ICard& card) {
    const RaritySO& rarity = *card.CardRarity();
    isHurried = false;  // nobody misses it by an earlier tap
    ShakeCardsContainer(0, 0);
    chest->GetObject().SetActive(false);
    for (Component* part : std::initializer_list<Component*>{shade, star}) part->GetObject().SetActive(true);
    for (Label* words : {starName, starRarity}) words->GetObject().SetActive(false);
    glow->color = rays->color = rarity.colorRarity;
    starRarity->color = Mix(rarity.colorRarity, theme::text, 0.6f);
    star->Show(card);
    star->SetNew(false);
    star->picture->color = theme::ink;
    tween::Kill(*stage);
    tween::To(*stage, &Box::alpha, 1.0f, 0.12f);
    for (Object* growing : {&star->GetObject(), &rays->GetObject()}) {
        tween::Kill(*growing);
        growing->scale = {0.2f, 0.2f};
        tween::Scale(*growing, 0.8f, suspenseSeconds).SetEase(Ease::InQuad);
    }
    PlayOneShotUI(suspenseSound);
    co_await Pause(suspenseSeconds);

    RevealStar(card);
    co_await Pause(starSeconds);

    tween::Kill(*stage);
    tween::To(*stage, &Box::alpha, 0.0f, 0.15f);
    ShakeCardsContainer(tremblingSeconds, trembling);
}

void ClaimShopListItems::RevealStar(const ICard& card) {
    const RaritySO& rarity = *card.CardRarity();
    star->picture->color = {};
    star->SetNew(true);
    starRarity->text = rarity.nameRarity + "!";
    starName->text = card.CardName();
    for (Label* words : {starName, starRarity}) {
        words->GetObject().SetActive(true);
        PopIn(words->GetObject(), 0.4f);
    }
    Swell(star->GetObject(), 0.35f, 0.4f);
    tween::Kill(rays->GetObject());
    tween::Scale(rays->GetObject(), 2.8f, 0.3f).SetEase(Ease::OutBack);
    PlaySoundOf(card);
    VibrationManager::Heavy();
    burst->Play();
    Flash(rarity.colorRarity, 0.7f);
    ShakeCardsContainer(0.7f, quake);
}

// A frame at least.
Routine ClaimShopListItems::Pause(float seconds) {
    float waited = 0;
    do {
        co_await Frames(1);
        waited += Now().frameSeconds;
    } while (waited < seconds && !isHurried);
}

// --- One card ---

Vec2 ClaimShopListItems::FindPlace(int index) const {
    const int row = index / columns;
    const int inRow = std::min(static_cast<int>(cards.size()) - row * columns, columns);
    const float column = static_cast<float>(index % columns) - static_cast<float>(inRow - 1) / 2;
    return {column * (cardSize + gap), gridTop + static_cast<float>(row) * (cardSize + gap) + cardSize / 2};
}

void ClaimShopListItems::AddItem(int index) {
    const ICard& card = *cards[index];
    const Vec2 place = FindPlace(index);
    const float viewHeight = GetObject().Get<Box>()->size.y;
    const float below = place.y + cardSize / 2 + gridRim - viewHeight;
    if (below > 0 && index % columns == 0) {
        tween::Kill(*scrollRect);
        tween::To(*scrollRect, scrollRect->offset.y, below, flightSeconds);
    }

    CardView& view = AddCardPicture(AddBox(*dealt, Around(place, cardSize)), Center(cardSize, cardSize));
    view.Show(card);
    view.SetNew(IsNew(cards, index));
    if (cards.size() == 1)
        AddLabel(view, {Middle(900), Bottom(-150, 80)}, card.CardName(), theme::title, Align::Center);
    Frame& blank = AddFrame(view, Fill(-4), frames::flat, {}, 0.85f);
    Object& flying = view.GetObject();
    flying.scale = {0, 0};
    const Vec2 start = Vec2{0, scrollRect->offset.y + viewHeight / 2} - place;
    tween::Count(flying, 0, 1, flightSeconds, [&flying, start](float part) {
        const Vec2 left = start * (1 - part);
        flying.position = {left.x, left.y, 0};
        flying.angle = left.x * 0.06f;
        flying.scale = Vec2{1, 1} * (0.45f + 0.55f * part);
    }).OnComplete([this, &flying, place, rarity = card.CardRarity()] {
        Swell(flying, 0.04f * static_cast<float>(rarity->tierRarity + 1), 0.2f);
        Shine(place, *rarity);
    });
    tween::To(blank, &Frame::color, Color{}.WithAlpha(0), flightSeconds + 0.1f)
        .SetEase(Ease::InQuad)
        .OnComplete([&blank] { Destroy(blank.GetObject()); });
}

// The rarer, the more light: a ring, then a glow that stays, then rays, then stars that keep coming.
void ClaimShopListItems::Shine(Vec2 place, const RaritySO& rarity) {
    const int tier = rarity.tierRarity;
    if (tier < RaritySO::Uncommon) return;
    Image& ring = AddImage(*dealt, Around(place, cardSize), "summons/ring", rarity.colorRarity);
    tween::Scale(ring.GetObject(), 1.1f + 0.3f * static_cast<float>(tier), 0.4f);
    tween::To(ring, &Image::color, rarity.colorRarity.WithAlpha(0), 0.4f).OnComplete([&ring] {
        Destroy(ring.GetObject());
    });
    if (tier < RaritySO::Rare) return;
    AddImage(*lights, Around(place, cardSize * 1.9f), "summons/glow", rarity.colorRarity);
    if (tier < RaritySO::Epic) return;
    Object& beams =
        AddImage(*lights, Around(place, cardSize * 2.3f), "summons/rays", rarity.colorRarity).GetObject();
    beams.Add<RotateZ>().rotationSpeed = 3;
    PopIn(beams, 0.4f);
    VibrationManager::Medium();
    ParticleImage& stars = AddSparkles(*dealt, Around(place, 10), 12, cardSize * 1.9f, rarity.colorRarity);
    stars.rate = tier >= RaritySO::Legendary ? 8 : 0;
    stars.Play();
}

void ClaimShopListItems::Flash(Color color, float strength) {
    tween::Kill(*flash);
    flash->color = color.WithAlpha(strength);
    tween::To(*flash, &Image::color, color.WithAlpha(0), 0.3f);
}

void ClaimShopListItems::ShakeCardsContainer(float seconds, float strength) {
    tween::Kill(*shaken);
    shaken->position = {};
    if (seconds > 0) tween::ShakePosition(*shaken, seconds, {strength, strength});
}
