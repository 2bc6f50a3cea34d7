#include "modes/dungeons/zombie_king_dungeon_reward_gui.h"

#include <fmt/format.h>

#include "cards/prize_window.h"
#include "modes/dungeons/dungeon_pieces.h"
#include "records/cards/card_operations.h"
#include "widgets/card_view.h"
#include "widgets/celebration.h"
#include "widgets/sounds.h"

namespace {

constexpr int columns = 5;
constexpr float cardSize = 156, rowHeight = 200;
constexpr Vec2 listRim = {14, 22};  // centres full rows, and leaves room for the numbers below the last one
constexpr float secondsToCards = 0.35f, secondsBetweenCards = 0.035f;

const Sound dealSound("card_deal");

class ZombieKingDungeonRewardGUI : public PrizeWindow {
public:
    KingsResult result;

private:
    void Build() override {
        Frame& panel = MakePrizeWindow("King's ransom", {960, 1278}, 40).panel;
        darkness = Darkness::Full;
        AddImage(panel, {Middle(220), Top(-250, 220)}, "icons/crown");
        round = &AddValueTile(panel, At(32, 84, 440, 170), "Round");
        damage = &AddValueTile(panel, {Right(32, 440), Top(84, 170)}, "Damage");
        verdict = &AddLabel(panel, {Stretch(32, 32), Top(266, 60)}, "", theme::name, Align::Center);

        Frame& well = AddFrame(panel, {Stretch(32, 32), Stretch(336, 110)}, frames::panel, theme::well);
        const ScrollParts list = AddScrollList(well, Fill(16), 14);
        list.arrange.columns = columns;
        list.arrange.gap.y = rowHeight - cardSize;
        list.arrange.rim = listRim;
        scrollRect = &list.view;
        cards = &list.content;
        noCards = &AddParagraph(well, Fill(60), "The server did not answer.\nYou'll get your cards later.",
                                theme::detail)
                       .GetObject();

        CloseOn(AddOkButton(panel, {Middle(554), Bottom(-62, 148)}));
        confetti = &AddConfetti(*this);
    }

    void Opened() override {
        PrizeWindow::Opened();
        PlayRewardAudio();
        round->text = WithIcon("icons/crown", std::to_string(result.round));
        damage->text = WithIcon("icons/boom", result.damage.ToString());
        verdict->text = result.isRecord ? "<color=#9DF06A>New record!" : DescribeBest();
        noCards->SetActive(result.cards.empty());
        if (result.isRecord) confetti->Throw();
        DestroyChildren(*cards);
        StartRoutine(Deal(CardOperations::SortByRarity(CardOperations::Stack(result.cards))));
    }

    std::string DescribeBest() const {
        return fmt::format("<color=#C9D2FF>Your best: round {}, {} damage", result.bestRound,
                           PlainText(result.bestDamage));
    }

    // Deals the cards, the rarest ones last, and scrolls the list along with them.
    Routine Deal(Cards sorted) {
        co_await Seconds(secondsToCards);
        for (const auto& card : sorted) {
            CardView& view = AddCardPicture(*cards, At(0, 0, cardSize, cardSize));
            view.Show(*card);
            view.SetKind(card->CardTypeSprite());
            view.SetFooter(fmt::format("x{}", card->Level->currentAmount));
            PopIn(view.GetObject(), 0.4f);
            PlayOneShotUI(dealSound);
            co_await Seconds(secondsBetweenCards);
            scrollRect->ScrollBy(rowHeight);
        }
    }

    Label *round = nullptr, *damage = nullptr, *verdict = nullptr;
    ScrollView* scrollRect = nullptr;
    Object *cards = nullptr, *noCards = nullptr;
    Confetti* confetti = nullptr;
};

const RegisteredWindow<ZombieKingDungeonRewardGUI> rewardWindow("King's ransom");

}  // namespace

ISimplePanel& ShowKingsResult(const KingsResult& result) {
    ZombieKingDungeonRewardGUI& window = rewardWindow.Get();
    window.result = result;
    window.ShowPanel();
    return window;
}
