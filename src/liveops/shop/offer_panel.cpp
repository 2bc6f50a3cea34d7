#include "liveops/shop/offer_panel.h"

#include <fmt/format.h>

#include "characters/hero_pieces.h"
#include "liveops/shop/in_app_purchase_system_manager.h"
#include "liveops/shop/offers.h"
#include "records/characters/characters.h"
#include "records/skills/skills.h"
#include "rewards/reward_pieces.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"

namespace {

using Look = InAppPurchaseShopPanel::Look;

constexpr Color freeColor = Color::Hex(0x3F8F5A), weeklyColor = Color::Hex(0x4160B4);
constexpr Color heroColor = Color::Hex(0x7B4FB5), starterColor = Color::Hex(0x2E8C9E);
constexpr Color shadowColor = theme::ink.WithAlpha(0.3f);
constexpr Color lastingColor = Color::Hex(0x5C4BA0);
constexpr float tileHeight = 136, tileGap = 6;
constexpr float soldOutAlpha = 0.3f;
constexpr int minutesPerHour = 60;

Color FindColor(const InAppPurchaseSO& offer) {
    if (offer.IsFree()) return freeColor;
    if (offer.characterToGive) return heroColor;
    if (offer.daysOnOffer > 0) return starterColor;
    if (offer.entitlement != Entitlement::None) return lastingColor;
    return offer.purchaseType == IAPRenewalType::Weekly ? weeklyColor : theme::card;
}

std::vector<RewardFace> ListBenefits(const InAppPurchaseSO& offer) {
    std::vector<RewardFace> faces;
    if (offer.skillToGive) faces.push_back(Describe(CardCopies{offer.skillToGive, offer.skillCopies}, "x"));
    if (offer.manualsOfEachRole > 0)
        faces.push_back({"offers/manuals", fmt::format("4x{}", offer.manualsOfEachRole)});
    for (const ResourceAmount& amount : ListResources(offer)) faces.push_back(Describe(amount, "x"));
    if (offer.idleGoldMinutes > 0)
        faces.push_back(Describe(HoursOfGold{static_cast<float>(offer.idleGoldMinutes) / minutesPerHour}));
    if (offer.cardsToSummon > 0) faces.push_back(Describe(RandomCards{offer.cardsToSummon}, "x"));
    return faces;
}

}  // namespace

float InAppPurchaseShopPanel::GetHeight(Look look) {
    constexpr float heights[] = {236, 250, 300, 164, 400};
    return heights[static_cast<int>(look)];
}

void InAppPurchaseShopPanel::Build() {
    AddFrame(*this, Fill(), frames::panel, theme::well, 0.72f);
    body = &AddBox(*this, Fill(), "Body");
    AddFrame(*body, Fill(), frames::panel, FindColor(offer), 0.72f);
    if (look == Look::Pack) BuildPack(20, 150);
    if (look == Look::WidePack) BuildPack(28, 260);
    if (look == Look::Gems) BuildGems();
    if (look == Look::Lasting) BuildLasting();
    if (look == Look::Hero) BuildHero();
    if (offer.IsFree()) AddNamedBadge(*this, "Shop/Periodic/Free gems");

    soldOutCourtain = &AddBox(*this, Fill(), "Sold out").GetObject();
    Frame& stamp = AddFrame(*soldOutCourtain, Center(290, 84), frames::panel,
                            offer.IsFree() ? theme::buy : theme::danger, 0.6f);
    stamp.GetObject().angle = -6;
    AddCaption(stamp, offer.IsFree() ? "Claimed" : "Sold out", Fill(14), {42, theme::text});
    soldOutCourtain->SetActive(IsSoldOut(offer));

    purchaseButton->OnClick.Add(*this, &InAppPurchaseShopPanel::Buy);
    Follow(GetShop().OnChanged);
}

void InAppPurchaseShopPanel::BuildPack(float rim, float buttonWidth) {
    const bool isWide = look == Look::WidePack;
    panelTitle =
        &AddLabel(*body, {Stretch(rim + 4, rim), Top(18, 50)}, "", {isWide ? 40.0f : 33.0f, theme::number});
    // Three prizes need narrower tiles than two.
    const float width = isWide || ListBenefits(offer).size() < 3 ? tileHeight : 96;
    AddBenefits({Stretch(rim, buttonWidth + rim), Top(80, tileHeight)}, width);
    AddBuyButton({Right(rim, buttonWidth), Top(92, 116)}, isWide ? 50 : 38);
    if (offer.IsFree()) AddGlint(*purchaseButton);
}

void InAppPurchaseShopPanel::BuildGems() {
    AddRaysWithin(*body, At(8, 50, 140, 140));
    panelTitle = &AddLabel(*body, {Stretch(16, 16), Top(16, 40)}, "", {29, theme::softText}, Align::Center);
    AddImage(*body, At(16, 58, 140, 140), offer.icon);
    AddLabel(*body, {Stretch(156, 14), Top(102, 56)}, ListBenefits(offer).front().amount, {42, theme::number},
             Align::Center);
    AddBuyButton({Stretch(18, 18), Bottom(18, 80)}, 38);
}

void InAppPurchaseShopPanel::BuildLasting() {
    AddRaysWithin(*body, {Left(2, 160), Middle(160)});
    AddImage(*body, {Left(20, 124), Middle(124)}, offer.icon);
    panelTitle = &AddLabel(*body, {Stretch(160, 290), Top(22, 48)}, "", {38, theme::number});
    AddLabel(*body, {Stretch(160, 290), Stretch(72, 20)}, offer.description, {28, theme::softText}).wraps =
        true;
    AddBuyButton({Right(24, 240), Middle(108)}, 44);
}

void InAppPurchaseShopPanel::BuildHero() {
    const CharacterUnitSO& hero = *offer.characterToGive;
    AddRaysWithin(*body, {Left(20, 320), Middle(320)});
    AddImage(*body, {Left(70, 220), Bottom(20, 40)}, frames::disc, shadowColor);
    AddHeroPicture(*body, {Left(30, 300), Stretch(30, 34)}).Show(hero);
    panelTitle = &AddLabel(*body, {Stretch(410, 24), Top(24, 56)}, "", {46, theme::text});
    AddLabel(*body, {Stretch(410, 24), Top(80, 38)}, DescribeHero(hero), {30, theme::softText});
    AddRewardPicture(*body, At(410, 130, tileHeight, tileHeight), theme::rare).Show(Describe(NewHero{&hero}));
    AddBenefits({Stretch(410 + tileHeight + tileGap, 24), Top(130, tileHeight)}, tileHeight);
    AddBuyButton({Stretch(410, 24), Bottom(22, 96)}, 48);
    AddGlint(*purchaseButton);
}

void InAppPurchaseShopPanel::AddBuyButton(const Place& place, float textSize) {
    purchaseButton = &AddButton(*body, "Buy", place, theme::buy);
    price = &AddCaption(*purchaseButton, "", {Stretch(12, 12), Stretch(6, 16)}, {textSize, theme::text});
}

void InAppPurchaseShopPanel::AddBenefits(const Place& place, float width) {
    benefits = &AddBox(*body, place, "Benefits");
    tileWidth = width;
}

void InAppPurchaseShopPanel::Refresh() {
    const bool isCounted = look != Look::Hero && offer.buyLimit != InAppPurchaseSO::unlimited;
    panelTitle->text = isCounted ? GetOffer(offer).CardTitle() : offer.namePurchase;
    price->text = GetLocalizedPrice(offer);
    if (benefits) ShowBenefits();

    const bool isSoldOut = IsSoldOut(offer);
    if (isSoldOut && !soldOutCourtain->IsActiveItself()) PopIn(*soldOutCourtain, 0.5f);
    soldOutCourtain->SetActive(isSoldOut);
    body->alpha = isSoldOut ? soldOutAlpha : 1;
    purchaseButton->interactable = !isSoldOut;
}

void InAppPurchaseShopPanel::ShowBenefits() {
    DestroyChildren(benefits->GetObject());
    float x = 0;
    for (const RewardFace& face : ListBenefits(offer)) {
        AddRewardPicture(*benefits, At(x, 0, tileWidth, tileHeight), Mix(FindColor(offer), theme::ink, 0.3f))
            .Show(face);
        x += tileWidth + tileGap;
    }
}

void InAppPurchaseShopPanel::Buy() {
    if (GetShop().Buy(offer) && offer.IsFree())
        FlyReward(ListBenefits(offer).front().icon, purchaseButton->GetObject());
}

Object& AddOfferPanel(Parent parent, Span across, float top, const InAppPurchaseSO& offer, Look look) {
    return Create(offer.ID, &parent.object, [&](Object& object) {
        object.Add<Box>().SetPlace({across, Top(top, InAppPurchaseShopPanel::GetHeight(look))});
        object.Add<InAppPurchaseShopPanel>(offer, look);
    });
}

std::string DescribeHero(const CharacterUnitSO& hero) {
    return fmt::format("{}  <sprite={}> {}", DescribeRarity(hero), hero.roleCharacter->spriteRole,
                       hero.roleCharacter->nameRole);
}
