#include "widgets/card_view.h"

#include <fmt/format.h>

void CardView::Build(float size) {
    // All measures are parts of the width.
    const auto part = [size](float x, float y, float width, float height) {
        return At(x * size, y * size, width * size, height * size);
    };
    const float detail = size / 156;  // how fine outlines are

    button = GetObject().Get<Button>();
    rim =
        &AddFrame(*this, {Stretch(-8, -8), Stretch(-8, -0.11f * size - 8)}, frames::ring, theme::text, detail)
             .GetObject();
    frame = &AddFrame(*this, Fill(), frames::panel, {}, detail * 0.75f);
    picture = &AddImage(*this, part(0.17f, 0.13f, 0.66f, 0.66f), "");
    shade = &AddFrame(*this, Fill(), frames::flat, theme::deepWell.WithAlpha(0.55f), detail).GetObject();
    level = &AddLabel(*this, part(0.07f, 0.05f, 0.6f, 0.18f), "", {size * 0.145f, theme::text});

    Frame& badge = AddFrame(*this, part(0.73f, 0.6f, 0.24f, 0.24f), frames::disc, theme::ink);
    kindBadge = &badge.GetObject();
    kind = &AddImage(badge, Fill(size * 0.045f), "");

    copies = &AddSlider(*this, part(0.03f, 0.89f, 0.94f, 0.22f), theme::selected);
    copies->rim = size * 0.012f;
    copiesText = &AddLabel(*copies, Fill(size * 0.03f), "", {size * 0.13f, theme::text}, Align::Center);
    arrow = &AddImage(*this, part(-0.02f, 0.86f, 0.24f, 0.24f), "icons/arrow").GetObject();

    Frame& sign = AddFrame(*this, part(0.2f, 0.88f, 0.6f, 0.24f), frames::pill, theme::danger, detail * 0.6f);
    AddCaption(sign, "New", Fill(size * 0.04f), {size * 0.14f, theme::text});
    newSign = &sign.GetObject();
    padlock = &AddImage(*this, part(0.02f, 0.02f, 0.3f, 0.3f), "icons/lock").GetObject();

    const float corner = size * 0.28f;
    const Place upperRight = {Right(-0.05f * size, corner), Top(-0.05f * size, corner)};
    const auto addSign = [&](Color color, const char* icon) {
        Frame& made = AddFrame(*this, upperRight, frames::button, color, detail * 0.5f);
        AddImage(made, Fill(corner * 0.2f), icon);
        return &made.GetObject();
    };
    Box& dots = AddBox(*this, Fill());
    marks = {{Mark::InUse, &AddBadge(dots, Badge::InUse, corner)},
             {Mark::Better, &AddBadge(dots, Badge::Alert, corner)},
             {Mark::Add, addSign(theme::buy, "icons/plus")},
             {Mark::TakeOut, addSign(theme::danger, "icons/minus")}};

    SetMark(Mark::None);
    SetLocked(false);
    SetNew(false);
    SetSelected(false);
}

void CardView::Show(const Face& face) {
    frame->picture = face.frame;
    picture->picture = face.picture;
    level->text = face.level > 0 ? fmt::format("LV{}", face.level) : "";
    kindBadge->SetActive(!face.kind.empty());
    kind->picture = face.kind;

    const bool enough = face.copies >= face.needed;
    copies->GetObject().SetActive(face.needed > 0);
    copies->maximum = static_cast<float>(face.needed);
    copies->value = static_cast<float>(face.copies);
    copies->color = enough ? theme::buy : theme::selected;
    copiesText->text = fmt::format("{}/{}", face.copies, face.needed);
    arrow->SetActive(face.needed > 0 && enough);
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

CardView& AddCard(Parent parent, const std::string& name, Vec2 corner, float size) {
    Button& button = AddBareButton(parent, name, At(corner.x, corner.y, size, size));
    CardView& card = button.GetObject().Add<CardView>();
    card.Build(size);
    return card;
}
