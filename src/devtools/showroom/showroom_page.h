#pragma once

#include "widgets/pieces.h"

// A page of the showroom that lists its widgets in sections, from the top down.
class ShowroomPage : public Component {
public:
    void Wake() override;

protected:
    virtual const char* GetTitle() const = 0;
    virtual void Build() = 0;

    Box& AddSection(const std::string& title, float height);
    // Every control here reacts: a press makes it jump.
    Button& Live(Button& button);

private:
    Object* room = nullptr;
};
