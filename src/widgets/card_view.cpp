#include "widgets/card_view.h"

#include <fmt/format.h>

#include <algorithm>

#include "records/cards/cards.h"

void CardView::Build(float width) {
    size = width;
    // All measures are fractions of the width.
    const auto part = [this](float x, float y, float across, float down) {
        return At(x * size, y * size, across * size, down * size);
    };
    const float detail = size / 156;  // scale of outlines and corners

    button = GetObject().Get<Button>();
    rim =
        &AddFrame(*this, {Stretch(-8, -8), Stretch(-8, -0.11f * size - 8)}, frames::ring, theme::text, detail)
             .GetObject();
    frame = &AddFrame(*this, Fill(), frames::panel, {}, std::min(detail * 0.75f, 1.2f));
    picture = &AddImage(*this, part(0.11f, 0.1f, 0.78f, 0.78f), "");
    shade = &AddFrame(*this, Fill(), frames::flat, theme::deepWell.WithAlpha(0.55f), frame->cornerScale)
                 .GetObject();
    level = &AddLabel(*this, At(size * 0.07f, size * 0.05f, size * 0.6f, std::min(size * 0.2f, 64.0f)), "",
                      {std::min(size * 0.155f, 48.0f), theme::text});

    Frame& badge = AddFrame(*this, part(0.73f, 0.6f, 0.24f, 0.24f), frames::disc, theme::ink);
    AddImage(badge, Fill(size * 0.018f), frames::disc, theme::quiet);
    kindBadge = &badge.GetObject();
    kind = &AddImage(badge, Fill(size * 0.045f), "");

    copies = &AddSlider(*this, part(0.02f, 0.87f, 0.96f, 0.24f), theme::selected);
    copies->rim = size * 0.012f;
    copiesText = &AddLabel(*copies, Fill(size * 0.02f), "", {size * 0.15f, theme::text}, Align::Center);
    arrow = &AddImage(*this, part(-0.02f, 0.86f, 0.24f, 0.24f), "icons/arrow").GetObject();

    Frame& sign = AddFrame(*this, part(0.2f, 0.88f, 0.6f, 0.24f), frames::pill, theme::danger, detail * 0.6f);
    AddCaption(sign, "New", Fill(size * 0.04f), {size * 0.15f, theme::text});
    newSign = &sign.GetObject();
    padlock = &AddImage(*this, part(0.02f, 0.02f, 0.3f, 0.3f), "icons/lock").GetObject();

    BuildMarks();

    SetMark(Mark::None);
    SetLocked(false);
    SetNew(false);
    SetSelected(false);
    Show(Face());
    if (!button) GetObject().Add<Group>().blocksTouches = false;
}

void CardView::BuildMarks() {
    if (!button) return;
    const float corner = size * 0.3f;
    // The button is larger than its sign, as a finger needs more room.
    const auto addSign = [&](const char* name, Color color, const char* icon) {
        Button& sign = AddBareButton(
            *this, name, {Right(-0.09f * size, corner * 1.5f), Top(-0.09f * size, corner * 1.5f)});
        Frame& face = AddFrame(sign, {Right(0.04f * size, corner), Top(0.04f * size, corner)}, frames::button,
                               color, size / 312);
        AddImage(face, Fill(corner * 0.2f), icon);
        return &sign;
    };
    add = addSign("Equip", theme::buy, "icons/plus");
    takeOut = addSign("Remove", theme::danger, "icons/minus");
    marks = {{Mark::InUse, &AddBadge(*this, Badge::InUse, corner)},
             {Mark::Better, &AddBadge(*this, Badge::Alert, corner)},
             {Mark::Add, &add->GetObject()},
             {Mark::TakeOut, &takeOut->GetObject()}};
}

void CardView::Show(const Face& face) {
    frame->picture = face.frame;
    picture->picture = face.picture;
    level->text = face.level > 0 ? fmt::format("LV{}", face.level) : "";
    SetKind(face.kind);
    copies->GetObject().SetActive(face.needed > 0);
    SetCopies(face.copies, face.needed);
}

void CardView::SetCopies(int owned, int needed) {
    ShowCopies(*copies, *copiesText, owned, needed);
    arrow->SetActive(needed > 0 && owned >= needed);
}

void CardView::Show(const ICard& card, Detail detail) {
    Face face = {.picture = card.CardSprite()};
    if (card.CardRarity()) face.frame = card.CardRarity()->raritySprite;
    if (detail != Detail::Picture) face.level = card.Level->currentLevel;
    if (detail == Detail::Copies) {
        face.copies = card.Level->currentAmount;
        face.needed = card.Level->targetAmount;
    }
    Show(face);
    SetLocked(detail == Detail::Copies && card.IsLocked());
}

void CardView::SetKind(const std::string& icon) {
    kindBadge->SetActive(!icon.empty());
    kind->picture = icon;
}

void CardView::SetFooter(const std::string& text, float width) {
    if (!footer) {
        const float height = std::max(size * 0.27f, 44.0f);
        Frame& plate = AddFrame(*this, {Middle(size * width), Bottom(-height / 2, height)}, frames::pill,
                                theme::well, 0.6f);
        footer = &AddLabel(plate, Fill(5), "", {std::max(size * 0.16f, 28.0f), theme::text}, Align::Center);
    }
    footer->text = text;
}

void CardView::SetMark(Mark mark) {
    for (const auto& [shown, object] : marks) object->SetActive(shown == mark);
}

void CardView::SetLocked(bool locked) {
    shade->SetActive(locked);
    padlock->SetActive(locked);
    level->GetObject().SetActive(!locked);
}

void CardView::SetNew(bool isNew) { newSign->SetActive(isNew); }
void CardView::SetSelected(bool selected) { rim->SetActive(selected); }

void ShowCopies(Slider& bar, Label& text, int owned, int needed) {
    bar.maximum = static_cast<float>(std::max(needed, 1));
    bar.value = needed > 0 ? static_cast<float>(owned) : bar.maximum;
    bar.color = needed > 0 && owned >= needed ? theme::buy : theme::selected;
    text.text = needed > 0 ? fmt::format("{}/{}", owned, needed) : "MAX";
}

CardView& AddCard(Parent parent, const std::string& name, Vec2 corner, float size) {
    Button& button = AddBareButton(parent, name, At(corner.x, corner.y, size, size));
    CardView& card = button.GetObject().Add<CardView>();
    card.Build(size);
    return card;
}

CardView& AddCardPicture(Parent parent, const Place& place) {
    CardView& card = AddBox(parent, place, "Card").GetObject().Add<CardView>();
    card.Build(place.across.end - place.across.begin);
    return card;
}
