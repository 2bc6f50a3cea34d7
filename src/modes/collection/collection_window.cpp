// The book of all zombie looks: how many of each were killed, and the bonus that this gives.

#include <fmt/format.h>

#include "engine/objects/tween.h"
#include "modes/collection/collection_manager.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "records/visuals/skins.h"
#include "visuals/figure_templates.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"
#include "widgets/choice_bar.h"
#include "widgets/simple_panel.h"

namespace {

constexpr Vec2 itemSize = {318, 330};
constexpr Color colorFilled = Color::Hex(0x4E9450);
constexpr Color silhouette = Color::Hex(0x000000), behindSilhouette = Color::Hex(0x6670A8);
constexpr float portraitSize = 0.68f;
constexpr float smallSize = 0.58f;  // leaves room around silhouettes, and for the horns and crowns of bosses

const auto& Entries() { return GetPlayerData()->ZombieCollectionInstanceList; }

class CollectionZombieItem : public Component {
public:
    void Build(ModularZombieSkinSO& skin) {
        const StatisticRepresentationSO& statistic = skin.StatisticToRise->statisticRepresentation;
        back = GetObject().Get<Frame>();
        portraitTile = &AddTile(*this, At(16, 16, 180, 180), statistic.colorStatistic, "").frame;
        Box& portrait = AddBox(*portraitTile, Fill(7));
        portrait.clips = true;
        zombieImage = &AddZombiePicture(portrait.GetObject(), skin, InterfaceFigure::View::Head);

        const Span beside = Stretch(200, 12);
        levelText = &AddLabel(*this, {beside, Top(22, 44)}, "", theme::amount, Align::Center);
        AddImage(*this, {beside, Top(74, 62)}, statistic.spriteStatistic);
        upgradeText = &AddLabel(*this, {beside, Top(142, 46)}, "", theme::name, Align::Center);
        nextUpgradeText =
            &AddLabel(*this, {Stretch(20, 20), Top(206, 44)}, "", {30, theme::softText}, Align::Center);
        amountSlider = &AddSlider(*this, {Stretch(18, 18), Bottom(20, 50)}, theme::action);
        sliderText = &AddLabel(*amountSlider, Fill(5), "", {28, theme::text}, Align::Center);
        alarm = &AddBadge(*this, Badge::Alert, 40);
    }

    void SetZombieCollectionItem(const ZombieCollectionInstance& entry) {
        if (shownLevel >= 0 && entry.Level > shownLevel)
            tween::PunchScale(portraitTile->GetObject(), {0.3f, 0.3f}, 0.5f, 4);
        shownLevel = entry.Level;

        const bool isKnown = entry.defeatedTimes > 0 || entry.Level > 0;
        const bool isFull = CollectionManager::HasLevelToTake(entry);
        const auto bonusAt = [&](int level) {
            return (entry.Model->RiseAmountPerLevel * Big(level)).ToPercent();
        };
        zombieImage->color = isKnown ? Color{} : silhouette;
        zombieImage->size = isKnown && !entry.Model->isBoss ? portraitSize : smallSize;
        portraitTile->color =
            isKnown ? entry.Model->StatisticToRise->statisticRepresentation.colorStatistic : behindSilhouette;
        back->color = isFull ? colorFilled : theme::card;
        alarm->SetActive(isFull);
        levelText->text = fmt::format("Lv {}", entry.Level);
        upgradeText->text = bonusAt(entry.Level);

        const int nextLevelKills = CollectionManager::GetTables().GetNextLevelKills(entry);
        const bool isLast = nextLevelKills == 0;
        nextUpgradeText->text = isLast ? ""
                                       : fmt::format("Next <sprite=icons/next> <color=#9DF06A>{}</color>",
                                                     bonusAt(entry.Level + 1));
        amountSlider->value =
            isLast ? 1 : static_cast<float>(entry.defeatedTimes) / static_cast<float>(nextLevelKills);
        amountSlider->color = isLast ? theme::number : isFull ? theme::buy : theme::action;
        sliderText->text = isLast ? "MAX" : fmt::format("{}/{}", entry.defeatedTimes, nextLevelKills);
    }

private:
    int shownLevel = -1;
    Frame *back = nullptr, *portraitTile = nullptr;
    InterfaceFigure* zombieImage = nullptr;
    Label *levelText = nullptr, *upgradeText = nullptr, *nextUpgradeText = nullptr, *sliderText = nullptr;
    Slider* amountSlider = nullptr;
    Object* alarm = nullptr;
};

class CollectionWindow : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Collection", {1044, 1700}, "icons/boss");
        tabs = &AddChoiceBar(panel, {Stretch(26, 26), Top(76, 92)});
        AddNamedBadge(tabs->AddChoice("Zombies", "icons/skull"), "Collection/Zombies", 40);
        AddNamedBadge(tabs->AddChoice("Bosses", "icons/boss"), "Collection/Bosses", 40);

        const ScrollParts list = AddScrollList(panel, {Stretch(14, 14), Stretch(178, 196)});
        list.arrange.columns = 3;
        list.arrange.rim = {19, 14};
        for (const auto& entry : Entries()) {
            Object& card =
                AddFrame(list.content, At(0, 0, itemSize.x, itemSize.y), frames::panel, theme::card, 0.72f)
                    .GetObject();
            items.push_back(&card.Add<CollectionZombieItem>());
            items.back()->Build(*entry->Model);
        }
        tabs->OnChosen.Add(*this, [this, &scroll = list.view](int) {
            scroll.SetNormalizedPosition(1);
            Refresh();
        });

        const Place foot = {Stretch(70, 70), Bottom(32, 144)};
        hint = &AddParagraph(panel, foot,
                             "Every kind of zombie that you beat often enough makes you stronger for good.",
                             theme::detail)
                    .GetObject();
        upgradeAllButton =
            &AddGlint(AddActionButton(panel, "Upgrade all", foot, theme::buy, "Upgrade all", "icons/arrow"));
        AddBadge(*upgradeAllButton, Badge::Alert);

        CollectionManager& manager = *Singleton<CollectionManager>::get();
        upgradeAllButton->OnClick.Add(manager, &CollectionManager::UpgradeAll);
        Follow(manager.OnChanged);
    }

    void Refresh() override {
        for (std::size_t i = 0; i < items.size(); ++i) {
            items[i]->GetObject().SetActive(Entries()[i]->Model->isBoss == (tabs->chosen == 1));
            items[i]->SetZombieCollectionItem(*Entries()[i]);
        }
        upgradeAllButton->GetObject().SetActive(CollectionManager::HasAnyLevelToTake());
        hint->SetActive(!CollectionManager::HasAnyLevelToTake());
    }

    ChoiceBar* tabs = nullptr;
    std::vector<CollectionZombieItem*> items;
    Button* upgradeAllButton = nullptr;
    Object* hint = nullptr;
};
const RegisteredWindow<CollectionWindow> collectionWindow("Collection");

}  // namespace
