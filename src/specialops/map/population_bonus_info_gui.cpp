// The window that lists the attack bonuses for rescued people, and highlights the current one.

#include <fmt/format.h>

#include <algorithm>

#include "engine/content/named_asset.h"
#include "framework/number_text.h"
#include "player/resources_manager.h"
#include "records/specialops/population.h"
#include "specialops/special_ops_pieces.h"
#include "widgets/simple_panel.h"

namespace {

const NamedAsset<PopulationBonusDataSO> steps("population_bonus");

class PopulationBonusInfoGUI : public ISimplePanel {
    void Build() override {
        darkness = Darkness::Full;
        const std::string& icon = steps->populationResourceSO->resourceIcon;
        Frame& panel = MakeWindow("Survivors", {940, 1320}, icon);
        AddParagraph(panel, {Stretch(50, 50), Top(76, 90)},
                     "People you rescue raise your attack, here and in the streets.", theme::detail);
        people = &AddCount(panel, {Middle(340), Top(180, 68)}, icon, "People");
        const ScrollParts list = AddScrollList(panel, {Stretch(30, 30), Stretch(274, 30)});
        scrollRect = &list.view;
        for (std::size_t i = 0; i < steps->popAmountData.size(); ++i) {
            Frame& row = AddFrame(list.content, {Stretch(), Top(0, 112)}, frames::panel, theme::card, 0.8f);
            AddImage(row, {Left(22, 76), Middle(76)}, icon);
            AddLabel(row, {Left(110, 180), Stretch()}, std::to_string(steps->popAmountData[i]),
                     {42, theme::number});
            AddLabel(row, {Stretch(300, 100), Stretch()},
                     fmt::format("Increase ATK by {}%", WriteFloat(steps->popBonusData[i])));
            bonusItemList.push_back(
                {&row, &AddImage(row, {Right(24, 60), Middle(60)}, "icons/check").GetObject()});
        }
    }

    void Refresh() override {
        const int population = GetOwned(steps->populationResourceSO).amountInteger;
        const int reached = steps->FindStep(population), highlighted = std::max(reached, 0);
        people->text = std::to_string(population);
        for (int i = 0; i < std::ssize(bonusItemList); ++i) {
            bonusItemList[i].row->color = i == highlighted ? theme::selected
                                          : i < reached    ? theme::well
                                                           : theme::card;
            bonusItemList[i].tick->SetActive(i <= reached);
        }
        StartRoutine(FocusScrollRect(highlighted));
    }

    Routine FocusScrollRect(int item) {
        co_await Frames(1);
        scrollRect->GetObject().Get<Box>()->LayOut();
        scrollRect->SetNormalizedPosition(1 - static_cast<float>(item) /
                                                  static_cast<float>(bonusItemList.size() - 1));
    }

    struct PopulationBonusInfoItem {
        Frame* row;
        Object* tick;
    };
    std::vector<PopulationBonusInfoItem> bonusItemList;
    Label* people = nullptr;
    ScrollView* scrollRect = nullptr;
};

const RegisteredWindow<PopulationBonusInfoGUI> population("Population");

}  // namespace
