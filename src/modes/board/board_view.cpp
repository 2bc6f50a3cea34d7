#include "modes/board/board_view.h"

#include <fmt/format.h>

#include <cmath>
#include <optional>

#include "engine/interface/particle_image.h"
#include "engine/objects/tween.h"
#include "modes/board/board_connect_manager.h"
#include "records/player/resource_kinds.h"
#include "stats/statistics_screen.h"
#include "widgets/equal_part.h"
#include "widgets/main_screen_places.h"
#include "widgets/pieces.h"
#include "widgets/resources_receiver_manager.h"
#include "widgets/sounds.h"
#include "widgets/stroke.h"

namespace {

constexpr float itemSize = 108;
// How close a dragged finger has to come to a cell's middle, as a share of the way to its edge: a diagonal
// drag must not touch the two cells beside it.
constexpr float reach = 0.86f;

const Sound connectSound("board_connect"), coinsSound("coin"), popDisappearSound("pop"),
    popAppearSound("card_deal");

class ConnectItem : public Component {
public:
    void SetItem(const ItemData& type) {
        itemColor = type.itemColor;
        glowImage = &AddFrame(*this, Fill(-16), frames::disc, Color{}.WithAlpha(0.4f)).GetObject();
        glowImage->SetActive(false);
        face = &AddTile(*this, Fill(), type.itemColor, type.itemSprite).frame.GetObject();
        GetObject().scale = {0, 0};
        tween::Scale(GetObject(), 1, 0.2f).SetEase(Ease::InCirc).OnComplete([this] {
            tween::PunchScale(GetObject(), {0.15f, 0.15f}, 0.3f);
        });
    }

    void Light(float scale) {
        glowImage->SetActive(scale > 1);
        tween::Kill(GetObject());
        tween::Scale(GetObject(), scale, scale > 1 ? 0.125f : 0.25f);
    }

    Routine DisappearSequence(float delay, bool isHeard) {
        co_await Seconds(delay);
        if (isHeard) PlayOneShotUI(popDisappearSound);
        glowImage->SetActive(false);
        auto& drops = GetObject().Add<ParticleImage>();
        drops.picture = frames::dot;
        drops.color = itemColor;
        drops.size = {30, 30};
        drops.burst = 9;
        drops.seconds = 0.45f;
        drops.gravity = 1200;
        drops.Play();
        tween::Scale(*face, 0, 0.25f).SetEase(Ease::OutCirc);
        DestroyAfter(GetObject(), drops.seconds);
    }

private:
    Color itemColor;
    Object *glowImage = nullptr, *face = nullptr;
};

// The line through the pieces of the chain, drawn behind them.
class ChainLine : public Drawable {
public:
    std::vector<Object*> cells;

    void Draw(Painter& painter, Rect) override {
        for (const auto& [width, shade] :
             {std::pair(40.0f, color), std::pair(14.0f, Color{}.WithAlpha(0.8f))}) {
            for (std::size_t i = 1; i < cells.size(); ++i)
                DrawStroke(painter, cells[i - 1]->position.Flat(), cells[i]->position.Flat(), width, shade);
        }
    }
};

class BoardView : public Touchable {
public:
    explicit BoardView(BoardConnectManager& board) : board(board) {}

    void Wake() override {
        for (const ConnectCell cell : ConnectGrid::ListCells())
            AddFrame(AddBox(*this, PlaceOf(cell)), Fill(4), frames::panel, theme::well, 0.6f);
        line = &AddBox(*this, Fill(), "Chain").GetObject().Add<ChainLine>();
        for (const ConnectCell cell : ConnectGrid::ListCells()) {
            At(cell).box = &AddBox(*this, PlaceOf(cell), fmt::format("Cell {} {}", cell.posX, cell.posY));
        }
        Frame& tag = AddFrame(*this, Center(230, 64), frames::pill, theme::deepWell, 0.72f);
        tag.receivesTouches = false;
        worth = &AddLabel(tag, Fill(10), "", theme::amount, Align::Center);
        worthTag = tag.GetObject().Get<Box>();
        worthTag->alpha = 0;

        board.OnItemSpawned.Add(*this, &BoardView::SpawnItem);
        board.OnItemConnected.Add(*this, &BoardView::ConnectPiece);
        board.OnItemRemoved.Add(*this, &BoardView::RemoveItem);
        board.OnConnectionEnded.Add(*this, &BoardView::DropChain);
        board.OnRewardGiven.Add(*this, [this](ConnectCell cell, IdleNumber gold, int length) {
            StartRoutine(ShowReward(cell, gold, length));
        });
    }

    bool isInView = false;

    void FingerDown(int id, Vec2 point) override {
        if (finger) return;
        finger = id;
        Touch(point, 1.5f);
    }
    void FingerDragged(int id, Vec2 point) override {
        if (id != finger || board.GetGrid().GetConnection().empty()) return;
        // A quick finger can skip pieces between two frames, so touch the points along its way.
        constexpr int steps = 12;
        const Vec2 from = lastPoint;
        for (int step = 1; step <= steps; ++step)
            Touch(from + (point - from) * (static_cast<float>(step) / steps), reach);
    }
    void FingerUp(int id, Vec2) override {
        if (id != finger) return;
        finger.reset();
        board.EndConnection();
    }

private:
    struct Cell {
        Box* box = nullptr;
        Ref<ConnectItem> item;
    };
    Cell& At(ConnectCell cell) { return cells[cell.posX][cell.posY]; }

    static Place PlaceOf(ConnectCell cell) {
        return {EqualPart(cell.posX, ConnectGrid::xSize), EqualPart(cell.posY, ConnectGrid::ySize)};
    }

    void Touch(Vec2 point, float within) {
        lastPoint = point;
        for (const ConnectCell cell : ConnectGrid::ListCells()) {
            const Rect area = At(cell).box->GetScreenArea();
            const Vec2 away = point - area.Center();
            if (area.Contains(point) && 2 * std::hypot(away.x / area.size.x, away.y / area.size.y) < within)
                board.AddToConnection(cell);
        }
    }

    void SpawnItem(ConnectCell cell) {
        auto& item =
            AddBox(*At(cell).box, Center(itemSize, itemSize), "Piece").GetObject().Add<ConnectItem>();
        item.SetItem(board.GetItem(cell));
        At(cell).item = item;
        if (isInView) PlayOneShotUI(popAppearSound);
    }

    void ConnectPiece(ConnectCell cell) {
        PlayOneShotUI(connectSound);
        At(cell).item->Light(line->cells.empty() ? 1.125f : 1.05f);
        line->color = board.GetItem(cell).itemColor;
        line->cells.push_back(&At(cell).box->GetObject());
        if (line->cells.size() < ConnectGrid::shortestChain) return;

        worth->text =
            "<sprite=icons/coin> +" +
            BoardConnectManager::CalculateGold(static_cast<int>(line->cells.size())).ToWhole().ToString();
        tween::Kill(*worthTag);
        worthTag->alpha = 1;
        const Vec3 middle = line->cells.back()->position;
        worthTag->SetPlace({Middle(230, middle.x), Middle(64, middle.y - itemSize)});
    }

    void RemoveItem(ConnectCell cell, float delay) {
        const Ref<ConnectItem> item = std::exchange(At(cell).item, {});
        item->StartRoutine(item->DisappearSequence(delay, isInView));
    }

    void DropChain() {
        line->cells.clear();
        tween::To(*worthTag, &Box::alpha, 0.0f, 0.3f).SetDelay(0.4f);
        for (const ConnectCell cell : ConnectGrid::ListCells()) {
            if (At(cell).item) At(cell).item->Light(1);
        }
    }

    Routine ShowReward(ConnectCell cell, IdleNumber gold, int length) {
        co_await Seconds(BoardConnectManager::secondsBetweenPops * static_cast<float>(length - 1));
        const Vec2 from = At(cell).box->GetScreenArea().Center();
        Singleton<ResourcesReceiverManager>::get()->AddResourcesFromGUI(
            {from.x, from.y}, std::make_shared<ResourceAmount>(kinds::gold, gold), length - 1);
        co_await RingCoins(PlayOneShotUI, coinsSound);
    }

    BoardConnectManager& board;
    Cell cells[ConnectGrid::xSize][ConnectGrid::ySize];
    ChainLine* line = nullptr;
    Box* worthTag = nullptr;
    Label* worth = nullptr;
    std::optional<int> finger;  // the one that is drawing the chain
    Vec2 lastPoint;
};

}  // namespace

void AddBoardView(Object& canvas, BoardConnectManager& board) {
    Box& panel = AddBox(canvas, {Stretch(), Stretch(belowSkills, footHeight)}, "Panel");
    auto& container =
        panel.GetObject().Add<ViewContainer>(ViewContainer::State::Hidden, ViewContainer::Style::Fade);
    AddLabel(panel, {Right(30, 460), Top(22, 56)}, "Connect 3+ in any direction", theme::detail,
             Align::Right);
    auto& view =
        AddBox(panel, {Stretch(28, 28), Stretch(106, 16)}, "Pieces").GetObject().Add<BoardView>(board);
    OnCollectTabShown().Add(view, [&view, &container](bool isShown) {
        view.isInView = isShown;
        isShown ? container.Show() : container.InstantHide();
    });
}
