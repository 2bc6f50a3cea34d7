#include "rewards/claim_list.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "ads/ads_manager.h"
#include "engine/objects/tween.h"
#include "framework/stable_sort.h"
#include "widgets/celebration.h"

namespace {

using Way = ClaimFace::Way;

// A claimed row stays under the finger this long, so that a double tap does not hit the next one.
constexpr float restSeconds = 0.35f;
constexpr float glideSeconds = 0.3f;
constexpr float arrivalSeconds = 0.25f, arrivalStepSeconds = 0.035f;
constexpr float slideDistance = 90;
constexpr float dimmed = 0.55f;

constexpr Color readyColor = Color::Hex(0x4468C8), videoColor = Color::Hex(0x5C4BA0);
constexpr Color premiumColor = Color::Hex(0x4D2F7A), claimedColor = Color::Hex(0x2D3359);
constexpr Color completedTextColor = Color::Hex(0xFFEB04);

constexpr Place buttonPlace = {Right(20, 190), Middle(92)};
constexpr Span wordsAcross = Stretch(154, 228);

struct ButtonLook {
    const char *name, *caption;
    Color color;
};
constexpr ButtonLook buttonLooks[] = {  // in the order of `ClaimFace::Way`
    {"Claim", "Claim", theme::buy},
    {"Video", "<size=72><sprite=icons/video></size>", theme::special},
    {"Read", "Read", theme::action},
    {"Premium", "Premium", theme::rare}};

Color FindColor(const ClaimFace& face) {
    if (face.state == ClaimState::Claimed) return claimedColor;
    if (face.way == Way::Premium) return premiumColor;
    if (face.target > 0) return face.state == ClaimState::Ready ? readyColor : theme::card;
    return face.way == Way::Video ? videoColor : theme::card;
}

}  // namespace

class ClaimRow : public Component {
public:
    ClaimFace face;

    void Build(ClaimList& list, const ClaimFace& first, float firstTop) {
        face = first;
        rewardsFlyTo = list.rewardsFlyTo;
        top = goal = firstTop;
        box = GetObject().Get<Box>();
        background = &AddFrame(*this, Fill(), frames::panel, FindColor(face), 0.72f);
        body = &AddBox(*this, Fill(), "Body");
        reward = &AddRewardPicture(*body, {Left(14, 124), Middle(120)});
        BuildWords();
        BuildButton();
        button->OnClick.Add(list, [&list, id = face.id] { list.OnPressed.Raise(id); });
        Draw();
    }

    void Show(const ClaimFace& next) {
        const ClaimFace before = std::exchange(face, next);
        if (before.way != face.way) BuildButtonLook();
        Draw();
        if (before.state == face.state) return;
        if (face.state == ClaimState::Ready) Swell(button->GetObject(), 0.2f, 0.4f);
        if (face.state != ClaimState::Claimed) return;
        reward->Celebrate(rewardsFlyTo);
        PopIn(claimedLabel->GetObject(), 0.5f);
    }

    void Arrive(float delay) {
        box->alpha = 0;
        box->scroll.x = -slideDistance;
        tween::To(*box, &Box::alpha, 1.0f, arrivalSeconds).SetDelay(delay);
        tween::To(*box, box->scroll.x, 0.0f, arrivalSeconds).SetDelay(delay).SetEase(Ease::OutCubic);
    }

    void GlideTo(float newTop, float height) {
        if (std::exchange(goal, newTop) == newTop) return;
        glide.Kill();
        glide = tween::Count(*this, top, goal, glideSeconds, [this, height](float now) {
            top = now;
            box->SetPlace({Stretch(), Top(top, height)});
        });
        glide.SetDelay(restSeconds).SetEase(Ease::InOutSine);
    }

    // A row that could be claimed is only ever removed because it was claimed.
    void Leave() {
        if (face.state == ClaimState::Ready) reward->Celebrate(rewardsFlyTo);
        button->GetObject().SetActive(false);
        tween::Kill(*box);
        tween::To(*box, &Box::alpha, 0.0f, restSeconds).SetEase(Ease::InQuad);
        tween::To(*box, box->scroll.x, -4 * slideDistance, restSeconds).SetEase(Ease::InBack);
        DestroyAfter(GetObject(), restSeconds);
    }

private:
    void BuildWords() {
        const bool hasBar = face.target > 0, hasBoth = hasBar && !face.note.empty();
        const Span line = Middle(44, hasBoth ? -46 : hasBar ? -28 : -24);
        const Span across = face.corner.empty() ? wordsAcross : Stretch(154, 400);
        text = &AddLabel(*body, {across, line}, "", {36, theme::text});
        corner = &AddLabel(*body, {Right(232, 164), line}, "", {25, theme::softText}, Align::Right);
        note = &AddLabel(*body, {wordsAcross, Middle(36, hasBoth ? -6 : 26)}, "", {29, theme::softText});
        if (!hasBar) return;
        bar = &AddSlider(*body, {wordsAcross, Middle(50, hasBoth ? 42 : 26)}, theme::buy, FindPart());
        progress = &AddLabel(*bar, Fill(4), "", {30, theme::text}, Align::Center);
    }

    void BuildButton() {
        button = &AddButton(*this, "", buttonPlace, theme::buy);
        if (face.way != Way::Premium) AddGlint(*button);
        waiting = &AddFrame(*this, buttonPlace, frames::button, theme::disabled);
        constexpr Place words = {Stretch(14, 14), Stretch(6, 14)};
        captions = {&AddCaption(*button, "", words), &AddCaption(*waiting, "", words)};
        captions[1]->color = theme::softText;
        claimedLabel = &AddLabel(*this, buttonPlace, "", {27, theme::text}, Align::Center);
        BuildButtonLook();
    }

    void BuildButtonLook() {
        button->GetObject().name = buttonLooks[static_cast<int>(face.way)].name;
        const Way way = face.way == Way::Video && HasNoAds() ? Way::Claim : face.way;
        const ButtonLook& look = buttonLooks[static_cast<int>(way)];
        button->GetObject().Get<Frame>()->color = look.color;
        for (Label* caption : captions) caption->text = look.caption;
    }

    void Draw() {
        const bool isClaimed = face.state == ClaimState::Claimed,
                   isPending = face.state == ClaimState::Pending;
        // A letter can be read again, and a locked premium row explains how to unlock it.
        const bool canPress = face.state == ClaimState::Ready || face.way == Way::Read ||
                              (face.way == Way::Premium && !isClaimed);
        background->color = FindColor(face);
        body->alpha = isClaimed || face.way == Way::Premium ? dimmed : 1;
        reward->Show(face.reward);
        text->text = face.text;
        text->color = bar && !isPending ? completedTextColor : theme::text;
        note->text = face.note;
        corner->text = face.corner;
        button->GetObject().SetActive(canPress);
        waiting->GetObject().SetActive(!canPress && isPending);
        claimedLabel->GetObject().SetActive(!canPress && isClaimed);
        claimedLabel->text = "<size=46><sprite=icons/check></size>" + face.claimedText;
        if (!bar) return;
        progress->text = isPending ? fmt::format("{}/{}", face.current, face.target) : face.completedText;
        bar->color = isPending ? theme::buy : theme::number;
        tween::Kill(*bar);
        if (bar->value != FindPart()) tween::To(*bar, &Slider::value, FindPart(), glideSeconds);
    }

    float FindPart() const {
        if (face.state != ClaimState::Pending) return 1;
        return static_cast<float>(face.current) / static_cast<float>(face.target);
    }

    float top = 0, goal = 0;
    Tween glide;
    Object* rewardsFlyTo = nullptr;
    Box *box = nullptr, *body = nullptr;
    Frame *background = nullptr, *waiting = nullptr;
    RewardPicture* reward = nullptr;
    Label *text = nullptr, *note = nullptr, *corner = nullptr, *progress = nullptr, *claimedLabel = nullptr;
    std::array<Label*, 2> captions = {};  // on the button, and on the grey one that replaces it
    Slider* bar = nullptr;
    Button* button = nullptr;
};

// The fight goes on behind the window. A row that it completes must not jump away from under the finger, so
// only a claim sorts the rows again.
void ClaimList::KeepPlaces(std::vector<ClaimFace>& faces) const {
    const auto findRow = [this](const ClaimFace& face) {
        return std::ranges::find(rows, face.id, [](const ClaimRow* row) { return row->face.id; });
    };
    const auto wasJustClaimed = [&](const ClaimFace& face) {
        const auto row = findRow(face);
        return face.state == ClaimState::Claimed && row != rows.end() && (*row)->face.state != face.state;
    };
    if (std::ranges::any_of(faces, wasJustClaimed)) return;
    StableSort(faces,
               [&](const ClaimFace& left, const ClaimFace& right) { return findRow(left) < findRow(right); });
}

void ClaimList::Show(std::vector<ClaimFace> faces) {
    KeepPlaces(faces);
    std::vector<ClaimRow*> before = std::exchange(rows, {});
    float top = 0, delay = 0;
    for (const ClaimFace& face : faces) {
        const auto kept = std::ranges::find(before, face.id, [](ClaimRow* row) { return row->face.id; });
        if (kept != before.end()) {
            rows.push_back(*kept);
            before.erase(kept);
            rows.back()->Show(face);
            rows.back()->GlideTo(top, rowHeight);
        } else {
            rows.push_back(
                &AddBox(*content, {Stretch(), Top(top, rowHeight)}, face.id).GetObject().Add<ClaimRow>());
            rows.back()->Build(*this, face, top);
            rows.back()->Arrive(std::exchange(delay, delay + arrivalStepSeconds));
        }
        top += rowHeight + theme::gap;
    }
    for (ClaimRow* missing : before) missing->Leave();
    content->SetPlace({Stretch(), Top(0, std::max(top - theme::gap, 0.0f))});
}

void ClaimList::Clear() {
    rows.clear();
    DestroyChildren(content->GetObject());
    view->offset = {};
}

ClaimList& AddClaimList(Parent parent, const Place& place) {
    const ScrollRoom parts = AddScrollRoom(parent, place);
    ClaimList& list = parts.view.GetObject().Add<ClaimList>();
    list.view = &parts.view;
    list.content = &parts.content;
    return list;
}
