#include "battle/flipbook.h"

#include <algorithm>

void Flipbook::Draw(Painter& painter) {
    const double age = (Now().gameTime - shownAt) / secondsEach;
    int picture = static_cast<int>(age);
    if (loops) picture %= pictures;
    if (picture >= pictures) return;
    if (fades) painter.alpha = std::min(1.0f, 2 * (1 - static_cast<float>(age / pictures)));
    painter.transform = TurnedForPictures(painter.transform);
    painter.Draw(FindPicture(name + "_" + std::to_string(picture + 1)), {size * -0.5f, size});
}
