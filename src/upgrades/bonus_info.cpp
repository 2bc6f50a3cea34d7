#include "upgrades/bonus_info.h"

#include "widgets/celebration.h"
#include "widgets/pieces.h"

namespace {

constexpr Span wellsDown = Stretch(196, 24);
constexpr Span leftHalf = {0, 24, 0.5f, -46}, rightHalf = {0.5f, 46, 1, -24};

// Most texts end with the number of the bonus, which players look for first. It gets a large line of its own.
std::string StressFigure(const std::string& words) {
    const std::size_t blank = words.rfind(' ');
    if (blank == std::string::npos || words.find_first_of("0123456789", blank) == std::string::npos)
        return words;
    return "<size=30>" + words.substr(0, blank) + "</size>\n<size=62>" + words.substr(blank + 1) + "</size>";
}

}  // namespace

void BonusInfo::Wake() {
    const TileParts parts = AddTile(*this, At(24, 24, 150, 150), theme::card, "");
    tile = &parts.frame;
    icon = &parts.icon;
    title = &AddLabel(*this, {Stretch(198, 200), Top(32, 60)}, "", {50, theme::text});
    remark = &AddLabel(*this, {Stretch(198, 30), Top(104, 52)}, "", {34, theme::softText});
    level = &AddLabel(*this, {Right(30, 170), Top(32, 60)}, "", {38, theme::number}, Align::Right);
    now = AddWell("Now", theme::text);
    next = AddWell("Next", theme::betterNumber);
    next.box->SetPlace({rightHalf, wellsDown});
    arrow = &AddImage(*this, {Middle(64), wellsDown}, "icons/next").GetObject();
}

BonusInfo::Well BonusInfo::AddWell(const std::string& heading, Color color) {
    Frame& well = AddFrame(*this, {leftHalf, wellsDown}, frames::panel, theme::card, 0.72f);
    return {well.GetObject().Get<Box>(), &AddCaption(well, heading, {Stretch(), Top(20, 38)}, theme::small),
            &AddParagraph(well, {Stretch(20, 20), Stretch(62, 18)}, "", {50, color})};
}

void BonusInfo::Show(const Facts& facts) {
    if (title->text == facts.title && level->text != facts.level) Swell(level->GetObject(), 0.25f);
    tile->color = facts.color;
    icon->picture = facts.icon;
    title->text = facts.title;
    remark->text = facts.remark;
    level->text = facts.level;
    now.heading->text = facts.nowHeading;
    now.text->text = StressFigure(facts.now);
    next.text->text = StressFigure(facts.next);

    const bool hasNext = !facts.next.empty();
    now.box->SetPlace({hasNext ? leftHalf : Stretch(24, 24), wellsDown});
    next.box->GetObject().SetActive(hasNext);
    arrow->SetActive(hasNext);
}

BonusInfo& AddBonusInfo(Parent parent, const Place& place, Color color) {
    return AddFrame(parent, place, frames::panel, color).GetObject().Add<BonusInfo>();
}
