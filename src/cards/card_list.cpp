#include "cards/card_list.h"

#include <algorithm>

#include "cards/card_upgrades.h"
#include "engine/objects/tween.h"

namespace {

constexpr float cardSize = 156;
constexpr Vec2 leastGap = {15, 44};  // room for the bar of copies below a card
constexpr Vec2 rim = {14, 22};       // room for the signs at a card's corners

}  // namespace

CardList& AddCardList(Parent parent, Span down, float width) {
    const ScrollParts scroll = AddScrollList(parent, {Middle(width), down});
    CardList& list = scroll.view.GetObject().Add<CardList>();
    list.Build(scroll, width);
    return list;
}

void CardList::Build(const ScrollParts& scroll, float ownWidth) {
    scrollView = &scroll.view;
    content = &scroll.content;
    const float room = ownWidth - 2 * rim.x;
    columns = static_cast<int>((room + leastGap.x) / (cardSize + leastGap.x));
    const auto between = static_cast<float>(columns - 1);
    scroll.arrange.columns = columns;
    scroll.arrange.gap = {(room - cardSize * (between + 1)) / between, leastGap.y};
    scroll.arrange.rim = rim;
    OnCardsChanged().Add(*this, &CardList::Refresh);
}

void CardList::Setup(const Cards& cards) {
    if (cards != family) scrollView->SetNormalizedPosition(1);
    family = cards;
    Refresh();
}

Cards CardList::GetListed() const {
    Cards listed = family;
    std::erase_if(listed,
                  [](const auto& card) { return card->IsLocked() && card->Tier() == RaritySO::Unique; });
    return listed;
}

float CardList::MeasureHeight() const {
    const std::size_t rows = (items.size() + columns - 1) / columns;
    return static_cast<float>(rows) * (cardSize + leastGap.y) + rim.y;
}

void CardList::Refresh() {
    const Cards listed = GetListed();
    if (!std::ranges::equal(listed, items, {}, {}, &Item::card)) Rebuild(listed);

    for (const auto& [card, view] : items) {
        view->Show(*card, CardView::Detail::Copies);
        view->SetCopies(card->Level->currentAmount, GetCopiesNeeded(*card));
        if (decorate) decorate(*view, *card);
    }
}

void CardList::Rebuild(const Cards& listed) {
    DestroyChildren(*content);
    items.clear();
    for (const auto& card : listed) {
        CardView& view = AddCard(*content, card->CardName(), {}, cardSize);
        view.button->OnClick.Add(view, [this, card] { OnPressed.Raise(card); });
        for (Button* corner : {view.add, view.takeOut}) {
            corner->OnClick.Add(view, [this, card] { OnCornerPressed.Raise(card); });
        }
        items.push_back({card, &view});
    }
}

void CardList::BounceCorners() {
    for (const Item& item : items) {
        Object& plus = item.view->add->GetObject();
        tween::Kill(plus);
        plus.scale = {1, 1};
        tween::Scale(plus, 1.5f, 0.16f).Yoyo(4);
    }
}
