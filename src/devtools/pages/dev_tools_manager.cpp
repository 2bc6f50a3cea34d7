// The developers' window: all pages, one below another.

#include "devtools/pages/dev_tools_manager.h"

#include <algorithm>
#include <cctype>

#include "devtools/pages/builder_scenes.h"
#include "devtools/pages/dev_page.h"
#include "devtools/pages/page_card.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "engine/objects/tween.h"
#include "framework/stable_sort.h"
#include "platform/preferences.h"

namespace {

constexpr char playerPrefsKey[] = "Dev tools on";
constexpr Vec2 closedSize = {520, 84}, openSize = {940, 1600};
constexpr Vec2 openPlace = {8, 8}, closedPlace = {8, -16};
constexpr float closedZoom = 0.6f;  // to fit between the controls in the upper corners of every mode
constexpr float unfoldSeconds = 0.18f;

// Sorts as in a dictionary: ignores case, unless two titles differ only in that. Then lower case comes first.
bool ComesBefore(const std::string& left, const std::string& right) {
    const auto lower = [](unsigned char letter) { return std::tolower(letter); };
    if (std::ranges::equal(left, right, {}, lower, lower)) return left > right;
    return std::ranges::lexicographical_compare(left, right, {}, lower, lower);
}

class DevToolsManager : public Component {
public:
    void Wake() override {
        panel = &AddFrame(*this, Fill(), frames::panel, theme::back, 0.7f);
        AddLabel(*panel, At(24, 0, 160, closedSize.y), "Dev tools", {32, theme::number});
        toogleDevTools = &AddCheckBox(*panel, "Toogle Dev tools", At(192, 0, 312, closedSize.y));
        const ScrollParts parts =
            AddScrollList(*panel, {Left(16, openSize.x - 32), Stretch(closedSize.y, 16)});
        list = &parts.content;

        toogleDevTools->SetIsOn(preferences::GetInt(playerPrefsKey, 0) > 0, Toggle::Animate::No);
        toogleDevTools->OnValueChanged.Add(*this, &DevToolsManager::Switch);
        panel->GetObject().Get<Box>()->clips = true;
        Unfold(toogleDevTools->IsOn() ? 1 : 0);
    }

    void Update() override {
        if (!toogleDevTools->IsOn()) return;
        FetchDevTools();
        for (const Page& page : devTools) {
            if (page.component) page.card->RunPass(*page.component->As<IDevTool>());
        }
    }

private:
    struct Page {
        Ref<Component> component;
        PageCard* card;
    };

    void Switch(bool isOpen) {
        preferences::SetInt(playerPrefsKey, isOpen ? 1 : 0);
        tween::Kill(*this);
        tween::Count(*this, unfolded, isOpen ? 1 : 0, unfoldSeconds, [this](float part) { Unfold(part); });
    }

    void Unfold(float part) {
        unfolded = part;
        const Vec2 size = closedSize + (openSize - closedSize) * part;
        const Vec2 place = closedPlace + (openPlace - closedPlace) * part;
        panel->GetObject().Get<Box>()->SetPlace(At(place.x, place.y, size.x, size.y));
        const float zoom = closedZoom + (1 - closedZoom) * part;
        panel->GetObject().scale = {zoom, zoom};
        list->GetParent()->SetActive(part > 0);
    }

    // Builds the cards again if pages have come or gone.
    void FetchDevTools() {
        std::vector<Component*> found =
            FindComponents([](Component& one) { return one.As<IDevTool>() != nullptr; });
        StableSort(found, [](Component* left, Component* right) {
            return ComesBefore(left->As<IDevTool>()->GetToolName(), right->As<IDevTool>()->GetToolName());
        });
        if (std::ranges::equal(found, devTools, {}, {},
                               [](const Page& page) { return page.component.Get(); }))
            return;

        DestroyChildren(*list);
        devTools.clear();
        for (Component* component : found) {
            IDevTool& page = *component->As<IDevTool>();
            auto& card =
                AddBox(*list, {Stretch(), Top(0, 0)}, page.GetToolName()).GetObject().Add<PageCard>();
            card.Build(page);
            devTools.push_back({component, &card});
        }
    }

    std::vector<Page> devTools;
    Frame* panel = nullptr;
    Toggle* toogleDevTools = nullptr;
    Object* list = nullptr;
    float unfolded = 0;
};

}  // namespace

void StartDeveloperTools() {
    RegisterBuilderScenes();
    KeepAcrossScenes(CreateCanvas("Dev tools", canvas_order::developerWindow, [](Object& canvas) {
        for (const Template& add : ListDevComponents()) add(canvas);
        canvas.Add<DevToolsManager>();
    }));
}
