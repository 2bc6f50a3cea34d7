#include "battle/flipbook.h"

#include "engine/clock.h"

void Flipbook::Start() { shownAt = Now().gameTime; }

void Flipbook::Draw(Painter& painter) {
    int picture = static_cast<int>((Now().gameTime - shownAt) / secondsEach);
    if (loops) picture %= pictures;
    if (picture >= pictures) return;
    painter.transform = TurnedForPictures(painter.transform);
    painter.Draw(FindPicture(name + "_" + std::to_string(picture + 1)), {size * -0.5f, size});
}
