// The first page of the showroom: the game's main screen, alive, but without a game behind it.

#include <fmt/format.h>

#include <cmath>

#include "devtools/showroom/showroom_fight.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "engine/objects/tween.h"
#include "records/visuals/skins.h"
#include "visuals/figure_templates.h"
#include "widgets/badge_pulse.h"
#include "widgets/black_courtain_manager.h"
#include "widgets/fader_controller.h"
#include "widgets/pieces.h"
#include "widgets/tooltips.h"
#include "widgets/travelers.h"

namespace {

constexpr float footHeight = 164;  // the bar with the six tabs

// What the strengths of the list look like.
struct Strength {
    const char *name, *value, *icon;
    Color color;
    int level;
    const char* price;
    PriceButton::State state;
};
const Strength strengths[] = {
    {"Attack", "1.25A", "icons/bullet", Color::Hex(0xF5822A), 125, "8.4A", PriceButton::State::CanPay},
    {"HP", "24.6A", "icons/heart", Color::Hex(0xE0516B), 98, "7.9A", PriceButton::State::CanPay},
    {"HP Recovery", "410", "icons/medkit", Color::Hex(0x4FA978), 60, "64A", PriceButton::State::CanPay},
    {"Critical Chance", "20.5%", "icons/target", Color::Hex(0x5B8FDF), 41, "2.1B",
     PriceButton::State::CannotPay},
};

struct Skill {
    const char* icon;  // none: an empty slot
    Color color;
    float recharging;  // part still to wait
    const char* seconds;
};
const Skill skills[] = {
    {"cards/skill_gunship", Color::Hex(0x8B4FD6), 0, ""},
    {"cards/skill_sniper", Color::Hex(0x3579DA), 0.47f, "4.2"},
    {"cards/skill_drones", Color::Hex(0x3579DA), 0, ""},
    {"cards/skill_troops", Color::Hex(0x4FA843), 1, "11"},
    {"icons/plus", theme::well, 0, ""},
    {"icons/lock", theme::panel, 0, ""},
};
// From the middle of the screen to the left edge of each; the big skill stands between the third and fourth.
constexpr float skillShifts[] = {-516, -374, -232, 98, 240, 382};

struct Tab {
    const char *name, *icon;
    const char* page = nullptr;  // of the showroom, that it opens
};
const Tab footTabs[] = {
    {"Hero", "icons/helmet", "Showroom controls"},    {"Dungeons", "icons/gate", "Showroom cards"},
    {"Ops", "icons/map", "Showroom motion"},          {"Camp", "icons/tent", "Showroom places"},
    {"Social", "icons/community", "Showroom parade"}, {"Shop", "icons/chest"}};

const char* const events[] = {"pass", "quest", "challenge", "calendar", "wheel", "trophy"};

class MainPage : public Component {
public:
    void Wake() override {
        BuildBack();
        BuildHead();
        BuildSides();
        BuildMission();
        BuildPurse();
        BuildSkills();
        BuildList();
        BuildFoot();
    }

private:
    void BuildBack() {
        AddPlain(*this, {Stretch(), Stretch(showroomFightHeight, 0)}, theme::back);
        AddPlain(*this, {Stretch(), Top(showroomFightHeight, 6)}, theme::ink);
    }

    void BuildHead() {
        TileParts portrait = AddTile(*this, At(20, 20, 104, 104), theme::selected, "");
        if (auto* hero = FindAsset<ModularSkinSO>("rook")) {
            Box& place = AddBox(portrait.frame, Fill(8));
            place.clips = true;
            AddSoldierPicture(place.GetObject(), *hero, InterfaceFigure::View::Head);
        }
        AddLabel(*this, At(138, 30, 230, 40), "Sgt. Rook", {31, theme::text});
        Slider& bar = AddSlider(*this, At(140, 80, 176, 34), theme::rare, 0.62f);
        AddLabel(bar, {Stretch(50, 10), Stretch()}, "620/1000", {22, theme::text}, Align::Center);
        Image& rank = AddImage(*this, At(122, 69, 54, 54), "icons/vip");
        AddLabel(rank, Fill(8), "3", {28, theme::text}, Align::Center);

        Box& stage = AddBox(*this, {Middle(380), Top(20, 110)}, "Stage");
        AddLabel(stage, At(20, 4, 250, 46), "<color=#7BDB3F>NORMAL</color> 3-7", {44, theme::text},
                 Align::Center);
        AddImage(stage, At(290, -12, 54, 54), "icons/flag");
        AddSlider(stage, At(14, 66, 330, 24), theme::number, 0.5f);
        for (int wave = 0; wave < 4; ++wave) {
            const Color color = wave < 2 ? theme::number : wave == 2 ? theme::text : theme::quiet;
            Image& node = AddImage(stage, At(-2 + 82.5f * wave, 60, 34, 34), frames::dot, color);
            AddLabel(node, Fill(4), std::to_string(wave + 1), {22, theme::text}, Align::Center);
        }
        Image& boss = AddImage(stage, At(314, 46, 64, 64), frames::dot, theme::danger);
        AddImage(boss, Fill(11), "icons/skull");
    }

    // A see-through tile over the fight.
    Button& AddFightButton(const Place& place, const std::string& name, const std::string& icon) {
        Button& button = AddBareButton(*this, name, place);
        Frame& frame = button.GetObject().Add<Frame>();
        frame.picture = frames::flat;
        frame.color = theme::back.WithAlpha(0.8f);
        AddImage(button, Fill(10), icon);
        button.OnClick.Add(*this, [this, name] { Tell(name); });
        return button;
    }

    void BuildSides() {
        AddBadge(AddFightButton(At(20, 140, 84, 84), "Idle chest", "icons/chest"), Badge::Alert, 38);
        AddBadge(AddFightButton(At(20, 236, 84, 84), "Blessings", "icons/blessing"), Badge::Video, 44);
        AddFightButton(At(20, 332, 84, 84), "Collection", "icons/boss");
        AddFightButton({Right(20, 84), Top(222, 84)}, "Mailbox", "icons/mail");

        Button& settings = AddButton(*this, "Settings", {Right(20, 84), Top(22, 84)}, theme::quiet);
        AddImage(settings, {Middle(60), Middle(60, -4)}, "icons/cog");
        settings.OnClick.Add(*this, [this] { Tell("Settings"); });
        Button& speed = AddButton(*this, "Double speed", {Right(20, 84), Top(122, 84)}, theme::special);
        AddLabel(speed, {Stretch(), Stretch(0, 10)}, "x2", {36, theme::text}, Align::Center);
        AddImage(speed, At(-14, 56, 44, 44), "icons/video");
        speed.OnClick.Add(*this, [this] { Tell("Double speed"); });

        Frame& shelf =
            AddFrame(*this, {Middle(568), Top(140, 84)}, frames::flat, theme::back.WithAlpha(0.8f));
        Arrange& row = AddRow(shelf, {Stretch(14, 14), Stretch()}, 8);
        for (const char* event : events) {
            Button& button = AddBareButton(row, event, {Left(0, 84), Stretch(4, 4)});
            AddImage(button, Fill(4), fmt::format("icons/{}", event));
            button.OnClick.Add(*this, [this, event] { Tell(event); });
            if (event == std::string("quest")) AddBadge(button, Badge::Alert, 38);
            if (event != std::string("pass")) continue;
            Frame& days = AddFrame(button, {Middle(90), Bottom(-18, 30)}, frames::pill, theme::back, 0.4f);
            AddLabel(days, Fill(6), "12d 4h", {22, theme::text}, Align::Center);
        }
    }

    void BuildMission() {
        Frame& bar = AddFrame(*this, {Stretch(12, 12), Top(716, 84)}, frames::panel, theme::panel, 0.72f);
        AddImage(bar, At(20, 10, 62, 62), "icons/quest");
        AddLabel(bar, At(100, 10, 600, 30), "Claim rewards", {26, theme::number});
        AddLabel(bar, At(100, 42, 640, 34), "Defeat 100 Enemies <color=#C9D2FF>(100 / 100)</color>",
                 {30, theme::text});
        Button& claim = AddButton(bar, "Claim mission", {Right(10, 220), Middle(68)}, theme::buy);
        AddImage(claim, {Left(26, 50), Middle(50, -3)}, "icons/gem");
        AddLabel(claim, {Stretch(60, 20), Stretch(0, 6)}, "50", {36, theme::text}, Align::Center);
        AddBadge(claim, Badge::Alert, 38);
        claim.OnClick.Add(*this, [this] { Tell("+50"); });
    }

    void BuildPurse() {
        const std::tuple<const char*, const char*, const char*, Place> counters[] = {
            {"More gold", "icons/coin", "1.25B", At(24, 826, 330, 58)},
            {"More gems", "icons/gem", "2480", At(376, 826, 290, 58)}};
        for (const auto& [name, icon, amount, place] : counters) {
            CounterParts counter = AddCounter(*this, name, place, icon);
            counter.amount.text = amount;
            counter.more.OnClick.Add(*this, [this] { Tell("Not enough?"); });
        }
        Button& bag = AddButton(*this, "Inventory", At(690, 825, 72, 61), theme::quiet);
        AddImage(bag, {Middle(48), Middle(48, -2)}, "icons/bag");
        bag.OnClick.Add(*this, [this] { Tell("Inventory"); });

        Frame& back =
            AddFrame(*this, {Right(24, 196), Top(826, 58)}, frames::pill, Color::Hex(0x2F5C94), 0.72f);
        AddLabel(back, {Left(22, 82), Stretch()}, "AUTO", {32, theme::text});
        Toggle& automatic = AddSwitch(back, "Auto", {Right(12, 76), Middle(38)});
        SwitchFace& face = *automatic.GetObject().Get<SwitchFace>();
        face.off = {theme::deepWell, theme::disabled};
        face.on = {theme::deepWell, theme::buy};
        automatic.SetIsOn(true, Toggle::Animate::No);
        automatic.OnValueChanged.Add(*this, [this](bool isOn) { Tell(isOn ? "Auto on" : "Auto off"); });
    }

    void BuildSkills() {
        for (const bool left : {true, false}) {
            Slider& charge =
                AddSlider(*this, {Middle(516, left ? -258 : 258), Top(1041, 28)}, theme::number, 0.6f);
            charge.fromRight = !left;
        }
        for (std::size_t i = 0; i < std::size(skills); ++i) {
            const Skill& skill = skills[i];
            const Place place = {Middle(134, skillShifts[i] + 67), Top(904, 134)};
            Button& button = AddBareButton(*this, fmt::format("Skill {}", i + 1), place);
            TileParts tile = AddTile(button, Fill(), skill.color, skill.icon);
            button.OnClick.Add(*this, [this] { Tell("Skill"); });
            if (std::string_view(skill.icon).starts_with("icons/")) {  // an empty or a locked slot
                tile.icon.GetObject().Get<Box>()->SetPlace(Center(56, 56));
                tile.icon.color = theme::mutedText.WithAlpha(0.85f);
            }
            if (skill.recharging == 0) continue;
            AddFrame(button, {Stretch(6, 6), {1 - skill.recharging, 6, 1, -6}}, frames::flat,
                     theme::deepWell.WithAlpha(0.7f), 0.7f);
            AddLabel(button, Fill(10), skill.seconds, {44, theme::text}, Align::Center);
        }
        Button& big = AddBareButton(*this, "Big skill", {Middle(184), Top(892, 184)});
        const std::pair<float, Color> rings[] = {
            {0, theme::ink}, {6, theme::number}, {12, theme::ink}, {18, Color::Hex(0xF0622D)}};
        for (const auto& [rim, color] : rings) AddFrame(big, Fill(rim), frames::disc, color);
        AddImage(big, Fill(30), "icons/plane");
        for (int level = 0; level < 5; ++level) {
            const float turn = (static_cast<float>(level) - 2) * 0.42f;
            Image& dot = AddImage(big, {Middle(25, std::sin(turn) * 83), Middle(25, std::cos(turn) * 83)},
                                  frames::dot, level < 2 ? Color::Hex(0xFFE9A8) : theme::panel);
            dot.stretched = true;
        }
        big.OnClick.Add(*this, [this] { Tell("Air strike!"); });
    }

    void BuildList() {
        Frame& panel = AddFrame(*this, {Stretch(12, 12), Stretch(1162, 170)}, frames::panel, theme::panel);
        TabRow& tabs = AddTabRow(*this, {Stretch(24, 24), Top(1088, TabRow::height)});
        tabs.AddTab("Stats", 232);
        tabs.AddTab("Collect", 232);
        AddLabel(*this, {Right(34, 320), Top(1104, 54)},
                 "<size=30><color=#C9D2FF>Power</color></size> <sprite=icons/swords> 48.2A",
                 {46, theme::number}, Align::Right);

        const ScrollParts list = AddScrollList(panel, {Stretch(16, 16), Stretch(20, 8)}, 8);
        for (const Strength& strength : strengths) AddStrength(list.content, strength);
        AddLocked(list.content);
    }

    void AddStrength(Object& list, const Strength& strength) {
        Frame& row = AddFrame(list, {Stretch(), Top(0, 112)}, frames::panel, theme::card, 0.72f);
        AddTile(row, At(10, 10, 92, 92), strength.color, strength.icon);
        AddLabel(row, At(122, 14, 480, 46), strength.name, theme::name);
        AddLabel(row, At(122, 60, 300, 40), strength.value, theme::detail);
        AddLabel(row, {Middle(120, 128), Top(18, 34)}, "Lv", {28, theme::mutedText}, Align::Center);
        Label& level = AddLabel(row, {Middle(120, 128), Top(54, 42)}, std::to_string(strength.level),
                                {34, theme::number}, Align::Center);
        PriceButton& buy = AddPriceButton(row, fmt::format("{} upgrade", strength.name),
                                          {Right(10, 244), Middle(92)}, "Upgrade", "icons/coin");
        buy.Show(strength.state, strength.price);
        buy.button->OnClick.Add(*this, [this, &level, &strength] {
            if (strength.state == PriceButton::State::CannotPay) return Tell("Not enough gold");
            level.text = std::to_string(std::stoi(level.text) + 1);
            tween::PunchScale(level.GetObject(), {0.3f, 0.3f}, 0.3f, 2);
        });
    }

    void AddLocked(Object& list) {
        Frame& row = AddFrame(list, {Stretch(), Top(0, 112)}, frames::panel, Color::Hex(0x3F4577), 0.72f);
        TileParts tile = AddTile(row, At(10, 10, 92, 92), Color::Hex(0x66529C), "icons/boom");
        tile.icon.color = tile.icon.color.WithAlpha(0.6f);
        AddLabel(row, At(122, 33, 360, 46), "Critical Damage", {36, theme::mutedText});
        AddLabel(row, {Right(92, 420), Middle(40)}, "Unlock at <color=#FFD23C>Critical Chance Lv 50</color>",
                 {28, theme::softText}, Align::Right);
        AddImage(row, {Right(20, 60), Middle(60)}, "icons/lock");
    }

    void BuildFoot() {
        Image& bar = AddPlain(*this, {Stretch(), Bottom(0, footHeight)}, theme::bar);
        AddPlain(bar, {Stretch(), Top(0, 6)}, theme::ink);
        const float part = 1.0f / std::size(footTabs);
        for (std::size_t i = 0; i < std::size(footTabs); ++i) {
            const float from = part * static_cast<float>(i);
            Button& tab = AddBareButton(bar, footTabs[i].name, {{from, 0, from + part, 0}, Stretch(6, 0)});
            AddImage(tab, {Middle(96), Top(10, 96)}, footTabs[i].icon);
            AddCaption(tab, footTabs[i].name, {Stretch(6, 6), Top(112, 30)}, {26, theme::softText});
            if (i > 0) AddPlain(tab, {Left(-2, 3), Stretch(24, 30)}, theme::back);
            if (i == 0) AddBadge(AddBox(tab, {Middle(104), Top(14, 90)}), Badge::Alert, 42);
            tab.OnClick.Add(*this, [this, i] {
                if (!footTabs[i].page) return Tell("Coming soon!");
                CreateScreen(footTabs[i].page);
            });
        }
    }

    // A word that rises from the fight: every press gets an answer.
    void Tell(const std::string& text) {
        Label& label = AddLabel(*this, {Middle(900), Top(560, 70)}, text, theme::title, Align::Center);
        Object& object = label.GetObject();
        tween::MoveLocalY(object, object.position.y - 120, 1);
        tween::To(label, &Label::color, label.color.WithAlpha(0), 0.4f).SetDelay(0.6f).OnComplete([&object] {
            Destroy(object);
        });
    }
};

const RegisteredScreen mainPage("Showroom", [](Object& screen) { screen.Add<MainPage>(); }, 0);

const RegisteredScene showroom("Showroom", [] {
    Create("Beat", nullptr, [](Object& beat) { beat.Add<AnimationSyncManager>(); });
    CreateShowroomFight();
    CreateScreen("Showroom");
    CreateBlackCourtain();
    CreateTravelers();
    CreateTooltips();
    CreateFader();
});

}  // namespace
