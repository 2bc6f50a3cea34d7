#include "liveops/shop/promo_views.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "ads/ads_manager.h"
#include "ads/promo_resources_ad_cooldown_manager.h"
#include "characters/hero_pieces.h"
#include "engine/interface/window_names.h"
#include "liveops/seasonpass/season_pass_manager.h"
#include "liveops/shop/in_app_purchase_system_manager.h"
#include "liveops/shop/offer_panel.h"
#include "liveops/shop/offers.h"
#include "liveops/shop/promo_system_manager.h"
#include "records/characters/characters.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "rewards/reward_pieces.h"
#include "widgets/celebration.h"
#include "widgets/main_buttons.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

using Look = InAppPurchaseShopPanel::Look;

constexpr float sheetWidth = 1000, sheetRim = 36, belowRibbon = 96, bandGap = 20;
constexpr float widestRibbon = 700;
constexpr Span across = Stretch(sheetRim, sheetRim);
constexpr Color videoColor = Color::Hex(0x4C8038);

const AssetClasses<ShortageOfferSO> shortageClasses;
const NamedAsset<UnlockeableSlotSO> mineUnlock("mine");

bool IsMineOpen() { return FeatureLock{mineUnlock}.IsOpen(); }

}  // namespace

// --- The sheet ---

PromoSheet::PromoSheet(Parent parent, const std::string& title, const std::string& icon, Color ribbon)
    : window(AddWindow(parent, title, {sheetWidth, belowRibbon}, icon, ribbon)), top(belowRibbon) {
    Box& head = *window.title.GetObject().GetParent()->Get<Box>();
    const Place place = head.GetPlace();
    if (place.across.end - place.across.begin <= widestRibbon) return;
    head.SetPlace({Middle(widestRibbon), Top(-62, 124)});
    window.title.style.size = 44;
    window.title.wraps = true;
}

float PromoSheet::TakeRoom(float height) {
    window.panel.GetObject().Get<Box>()->SetPlace(Center(sheetWidth, top + height + sheetRim));
    return std::exchange(top, top + height + bandGap);
}

Box& PromoSheet::AddRoom(float height) {
    return AddBox(window.panel, {across, Top(TakeRoom(height), height)});
}

Frame& PromoSheet::AddBand(float height, Color color) {
    return AddFrame(AddRoom(height), Fill(), frames::panel, color, 0.72f);
}

void PromoSheet::AddPack(const InAppPurchaseSO& pack) {
    const Look look = pack.characterToGive   ? Look::Hero
                      : pack.IsRestaurable() ? Look::Lasting
                                             : Look::WidePack;
    AddOfferPanel(window.panel, across, TakeRoom(InAppPurchaseShopPanel::GetHeight(look)), pack, look);
}

void PromoSheet::AddCharacterPack() {
    const InAppPurchaseSO* pack = FindFeaturedCharacterPack();
    if (pack && FeatureLock{mineUnlock, "CharacterPack"}.IsOpen()) AddPack(*pack);
}

// --- Missing resources ---

const ShortageOfferSO* ShortageOfferSO::Find(const ResourceConfigurationSO* resource) {
    const std::vector<ShortageOfferSO*> all = AllAssets<ShortageOfferSO>();
    const auto found = std::ranges::find(all, resource, &ShortageOfferSO::resource);
    return found == all.end() ? nullptr : *found;
}

void ShortageOfferSO::Fields(FieldList& fields) {
    fields("resource", resource);
    fields("title", title);
    fields("tip", tip);
    fields("tipIcon", tipIcon);
    fields("shortcut", shortcut);
    fields("shortcutLock", shortcutLock);
    fields("videoAmount", videoAmount);
    fields("placement", placement);
    fields("designEvent", designEvent);
    fields("packs", packs);
    fields("offersCharacterPack", offersCharacterPack);
}

void ShortageOfferSO::Check(const ContentComplaint& complain) const {
    if (videoAmount > 0 && placement.empty()) complain("a video needs a placement");
    for (const std::string& screen : shortcut) CheckWindowName(complain, "shortcut", screen);
}

namespace {

void FollowShortcut(const ShortageOfferSO& offer) {
    if (!offer.shortcutLock.IsOpen()) return ShowNotice(offer.shortcutLock.Explain());
    // A place may be open while the tab that it belongs to is under maintenance.
    for (const MainButtonSO* tab : ListMainButtons(MainSide::Foot)) {
        if (tab->screen == offer.shortcut.front() && !tab->IsOpen()) return ShowNotice(tab->Explain());
    }
    GetPromotions().CloseView();
    CloseAllScreens();
    for (const std::string& screen : offer.shortcut) OpenScreen(screen);
}

void AddTip(PromoSheet& sheet, const ShortageOfferSO& offer) {
    Frame& band = sheet.AddBand(170, theme::card);
    AddImage(band, {Left(30, 110), Middle(110)}, offer.tipIcon);
    Label& tip =
        AddLabel(band, {Stretch(168, offer.shortcut.empty() ? 30 : 270), Stretch(24, 24)}, offer.tip);
    tip.GetObject().name = "Tip";
    tip.wraps = true;
    if (offer.shortcut.empty()) return;
    Button& go = AddButton(band, "Go", {Right(28, 216), Middle(112)}, theme::action);
    AddCaption(go, "Go <sprite=icons/page_right>", {Stretch(14, 14), Stretch(8, 18)}, {48, theme::text});
    go.OnClick.Add(go, [&offer] { FollowShortcut(offer); });
}

void AddVideo(PromoSheet& sheet, const ShortageOfferSO& offer) {
    Frame& band = sheet.AddBand(220, videoColor);
    AddGlow(band, {Left(6, 208), Middle(208)}, theme::text.WithAlpha(0.4f));
    AddImage(band, {Left(28, 164), Middle(164)}, offer.resource->resourceIcon);
    AddLabel(band, {Stretch(216, 340), Middle(70, -30)}, fmt::format("x{}", offer.videoAmount),
             {62, theme::number});
    AddLabel(band, {Stretch(216, 340), Middle(44, 38)}, HasNoAds() ? "Free" : "Free for a video");
    Button& watch = AddButton(band, "Video", {Right(28, 290), Middle(156)}, theme::special);
    AddCaption(AddGlint(watch), HasNoAds() ? "Claim" : "<size=130><sprite=icons/video></size>", Fill(14),
               {48, theme::text});
    watch.OnClick.Add(watch, [&offer] { GetPromotions().WatchVideoFor(offer.resource); });
}

}  // namespace

PromoSheet AddNotEnoughResourcesView(Parent parent, ResourceConfigurationSO& resource) {
    const ShortageOfferSO* offer = ShortageOfferSO::Find(&resource);
    const std::string title = offer ? offer->title : fmt::format("Not enough {}.", resource.resourceName);
    PromoSheet sheet(parent, title, resource.resourceIcon, theme::danger);
    sheet.window.title.GetObject().name = "Title";
    if (!offer) {
        AddEmblem(sheet.AddRoom(300), Center(200, 200), resource.resourceIcon);
        return sheet;
    }
    AddTip(sheet, *offer);
    if (offer->videoAmount > 0 && IsResourceAdAvailable(&resource)) AddVideo(sheet, *offer);
    for (const InAppPurchaseSO* pack : offer->packs) sheet.AddPack(*pack);
    if (offer->offersCharacterPack) sheet.AddCharacterPack();
    return sheet;
}

// --- The views that sell ---

namespace {

void AddShowcase(PromoSheet& sheet, const CharacterUnitSO& hero) {
    PlayerCharacterView& stage = AddHeroStage(sheet.AddRoom(640), Fill(), 440, 50);
    stage.ShowUnarmed(hero);
    AddLabel(stage, {Stretch(140, 140), Top(24, 70)}, hero.nameCharacter, {62, theme::text}, Align::Center);
    AddLabel(stage, {Stretch(140, 140), Top(92, 44)}, DescribeRarity(hero), theme::name, Align::Center);
    if (hero.uniqueSkill)
        AddUniqueSkillPanel(sheet.AddRoom(170), Fill()).SetUniqueSkillInfo(hero.uniqueSkill);
}

void AddPrize(PromoSheet& sheet, const RewardFace& prize) {
    Frame& band = sheet.AddBand(560, theme::rare);
    AddRaysWithin(band, Center(400, 400));
    AddLabel(band, {Stretch(30, 30), Top(30, 70)}, "GREAT OPPORTUNITY", theme::title, Align::Center);
    AddImage(band, Center(280, 280), prize.icon);
    AddLabel(band, {Stretch(30, 30), Bottom(36, 70)},
             fmt::format("{} <color=#FFD23C>{}", prize.name, prize.amount), theme::title, Align::Center);
}

}  // namespace

PromoSheet AddFirstPurchaseView(Parent parent) {
    const auto& present = Shared<FirstInAppPurchaseSO>();
    const bool isEarned = present.areRequisitesCompleted;
    PromoSheet sheet(parent, "First purchase", "icons/gift", theme::special);
    AddShowcase(sheet, *present.characterToGive);
    AddParagraph(sheet.AddRoom(110), Fill(),
                 isEarned ? "Thank you for your purchase!\nGet this hero now!"
                          : "Obtain this hero with the first purchase you make in the shop!");
    Button& obtain =
        AddActionButton(sheet.AddRoom(136), "Obtain", {Middle(560), Middle(136)},
                        isEarned ? theme::buy : theme::disabled, "Obtain", isEarned ? "" : "icons/lock");
    obtain.interactable = isEarned;
    obtain.OnClick.Add(obtain, [&present] {
        if (!present.IsClaimable()) return;
        GetShop().ClaimFirstPurchase();
        GetPromotions().CloseView();
        ShowRewardsObtained({Portray(*present.characterToGive)}, "New hero!");
    });
    return sheet;
}

PromoSheet AddRecomendationView(Parent parent) {
    PromoSheet sheet(parent, "Recommended", "icons/star", theme::special);
    sheet.AddCharacterPack();
    if (IsMineOpen()) sheet.AddPack(*offers::weeklyMine.Get());
    sheet.AddPack(*offers::noAds.Get());
    return sheet;
}

PromoSheet AddSeasonPassView(Parent parent, const SeasonPassRewardInstance& reward) {
    PromoSheet sheet(parent, "Season pass", "icons/pass", theme::rare);
    const RewardFace prize = Describe(SeasonPassManager::GetPrize(reward), "x");
    prize.hero ? AddShowcase(sheet, *prize.hero) : AddPrize(sheet, prize);
    AddParagraph(sheet.AddRoom(110), Fill(), offers::seasonPass->description);
    Button& buy = AddActionButton(sheet.AddRoom(136), "Premium", {Middle(700), Middle(136)}, theme::special,
                                  "Premium " + GetLocalizedPrice(*offers::seasonPass.Get()), "icons/pass");
    AddGlint(buy).OnClick.Add(GetShop(), &InAppPurchaseSystemManager::BuySeasonPass);
    return sheet;
}
