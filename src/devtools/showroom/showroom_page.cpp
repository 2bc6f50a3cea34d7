#include "devtools/showroom/showroom_page.h"

#include "widgets/celebration.h"

void ShowroomPage::Wake() {
    FullScreenParts screen = AddFullScreen(*this, GetTitle());
    screen.close.OnClick.Add(*this, [this] { Destroy(GetObject()); });
    room = &AddScrollList(screen.room, Fill(), 0).content;
    screen.view.Show();
    Build();
}

Box& ShowroomPage::AddSection(const std::string& title, float height) {
    Box& section = AddBox(*room, {Stretch(), Top(0, height + 66)}, title);
    AddLabel(section, At(28, 14, 900, 46), title, {36, theme::number});
    return AddBox(section, {Stretch(28, 28), Top(66, height)});
}

Button& ShowroomPage::Live(Button& button) {
    Object& object = button.GetObject();
    button.OnClick.Add(*this, [&object] { Punch(object, 0.08f, 0.3f, 3); });
    return button;
}
