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

// The fewer cards there are, the larger they are shown.
struct GridShape {
    int mostCards, columns;
    float cardSize;
};
constexpr GridShape gridShapes[] = {{1, 1, 400}, {16, 4, 226}, {INT_MAX, 5, 178}};
constexpr float gap = 26, gridRim = 40;

constexpr float firstWaitSeconds = 0.25f, secondsBetweenCards = 1 / 60.0f;
constexpr float popSeconds = 0.1f, revealSeconds = 0.2f;  // for each card
constexpr float scrollSeconds = 0.22f;
constexpr float celebrationSeconds = 0.6f;  // for a new card that is Epic or better
constexpr float tremblingSeconds = 10;      // longer than dealing usually takes
constexpr float trembling = 7, quake = 30;  // screen units

const Sound jingle("summon_jingle");
const Sound tierSounds[] = {Sound("card_deal"),   Sound("summon_uncommon"),  Sound("summon_rare"),
                            Sound("summon_epic"), Sound("summon_legendary"), Sound("summon_mythic")};

// Returns whether the card is Epic or better, and the player has only this first copy of it.
bool HoldsUpTheOthers(const ICard& card) {
    const auto owned = FindPlayerCard(card.Model());
    return card.Tier() >= RaritySO::Epic && owned && owned->Level->IsLockedForSummonComparison();
}

// Returns whether all copies that the player has are from this summon, and this is the first of them.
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
    flash = &AddImage(*this, Fill(), "", Color{}.WithAlpha(0));
    Clear();
}

void ClaimShopListItems::Clear() {
    dealing.Stop();
    DestroyChildren(*lights);
    DestroyChildren(*dealt);
    tween::Kill(*scrollRect);
    scrollRect->SetNormalizedPosition(1);
}

void ClaimShopListItems::Deal(const Cards& drawn) {
    Clear();
    cards = drawn;
    if (!cards.empty()) dealing = StartRoutine(SetupSequence());
}

// --- The course of a summon ---

Routine ClaimShopListItems::SetupSequence() {
    LayOutGrid();
    PlayOneShotUI(jingle);
    ShakeCardsContainer(tremblingSeconds, trembling);
    co_await Seconds(firstWaitSeconds);
    double due = Now().gameTime;  // a slow frame brings several cards
    for (int i = 0; i < std::ssize(cards); ++i) {
        AddItem(i);
        if (HoldsUpTheOthers(*cards[i])) {
            co_await Celebrate(*cards[i]->CardRarity());
            due = Now().gameTime;
        }
        due += secondsBetweenCards;
        while (Now().gameTime < due) co_await Frames(1);
    }
    ShakeCardsContainer(0, 0);
    ItemListShowed.Raise();
}

Routine ClaimShopListItems::Celebrate(const RaritySO& rarity) {
    VibrationManager::Heavy();
    tween::Kill(*flash);
    flash->color = rarity.colorRarity.WithAlpha(0.5f);
    tween::To(*flash, &Image::color, rarity.colorRarity.WithAlpha(0), 0.3f);
    ShakeCardsContainer(0.7f, quake);
    co_await Seconds(celebrationSeconds);
    ShakeCardsContainer(tremblingSeconds, trembling);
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
        tween::To(*scrollRect, scrollRect->offset.y, below, scrollSeconds);
    }

    CardView& view = AddCardPicture(AddBox(*dealt, Around(place, cardSize)), Center(cardSize, cardSize));
    view.Show(card);
    view.SetNew(IsNew(cards, index));
    if (cards.size() == 1)
        AddLabel(view, {Middle(900), Bottom(-150, 80)}, card.CardName(), theme::title, Align::Center);
    view.GetObject().scale = {0, 0};
    tween::Scale(view.GetObject(), 1, popSeconds).SetEase(Ease::OutElastic);
    Frame& blank = AddFrame(view, Fill(-4), frames::flat, {}, 0.85f);
    tween::To(blank, &Frame::color, Color{}.WithAlpha(0), revealSeconds).OnComplete([&blank] {
        Destroy(blank.GetObject());
    });
    PlayOneShotUI(tierSounds[std::clamp<int>(card.Tier(), 1, std::size(tierSounds)) - 1]);
    Shine(place, *card.CardRarity());
}

// Rarer cards get more light: first a ring, then also a glow that stays, then rays, then stars that keep
// coming.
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

void ClaimShopListItems::ShakeCardsContainer(float seconds, float strength) {
    tween::Kill(*shaken);
    shaken->position = {};
    if (seconds > 0) tween::ShakePosition(*shaken, seconds, {strength, strength});
}
