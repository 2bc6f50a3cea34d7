#pragma once

#include "engine/interface/build.h"

// A bonus that can be raised: what it is, what it gives now, and what its next level would give.
class BonusInfo : public Component {
public:
    static constexpr float height = 430;

    struct Facts {
        std::string icon;
        Color color;
        std::string title, remark, level;
        std::string now, next;  // if `next` is empty, `now` uses the whole width
        std::string nowHeading = "Now";
    };
    void Show(const Facts& facts);

    void Wake() override;

private:
    struct Well {
        Box* box;
        Label *heading, *text;
    };
    Well AddWell(const std::string& heading, Color color);

    Frame* tile = nullptr;
    Image* icon = nullptr;
    Label *title = nullptr, *remark = nullptr, *level = nullptr;
    Well now = {}, next = {};
    Object* arrow = nullptr;
};

BonusInfo& AddBonusInfo(Parent parent, const Place& place, Color color = theme::panel);
