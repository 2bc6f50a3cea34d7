#include "engine/interface/label.h"

#include <algorithm>
#include <cctype>

std::string Capitalize(std::string text) {
    bool inTag = false;
    for (char& letter : text) {
        if (letter == '<') inTag = true;
        if (!inTag) letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
        if (letter == '>') inTag = false;
    }
    return text;
}

const Label::Fitted& Label::Fit(Vec2 area) const {
    if (fitted.source == text && fitted.area == area && fitted.size == style.size) return fitted;
    fitted = {text, capitals ? Capitalize(text) : text, style.size, 1, area};
    const std::string whole = fitted.lines;
    TextStyle smaller = style;
    if (!wraps) {
        const float width = MeasureText(whole, style).x;
        if (width > area.x) fitted.scale = area.x / width;
        return fitted;
    }
    // Shrink the text in steps, because a smaller text also breaks into fewer lines.
    for (; fitted.scale > 0.1f; fitted.scale *= 0.95f) {
        smaller.size = style.size * fitted.scale;
        fitted.lines = WrapText(whole, smaller, area.x);
        const Vec2 extent = MeasureText(fitted.lines, smaller);
        if (extent.x <= area.x && extent.y <= area.y) break;
    }
    return fitted;
}

float Label::FindScale() const {
    const Box* box = GetObject().Get<Box>();
    return box && !text.empty() ? Fit(box->size).scale : 1;
}

void Label::Draw(Painter& painter, Rect area) {
    if (text.empty() || area.size.x <= 0) return;
    const Fitted& fit = Fit(area.size);
    TextStyle drawn = style;
    drawn.size = style.size * fit.scale;
    drawn.color = color;
    const float part = align == Align::Left ? 0 : align == Align::Center ? 0.5f : 1;
    // The height from the top of the first line's capitals to the last baseline.
    const float height = MeasureText(fit.lines, drawn).y - LineHeight(drawn) + CapitalHeight(drawn);
    const float firstBase = area.position.y + (area.size.y - height) * alignDown + CapitalHeight(drawn);
    painter.Write(fit.lines, {area.position.x + area.size.x * part, firstBase}, drawn, align);
}
