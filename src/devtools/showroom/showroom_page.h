#pragma once

#include "widgets/pieces.h"

// A page of the showroom that shows its widgets in sections, one below another.
class ShowroomPage : public Component {
public:
    void Wake() override;

protected:
    virtual const char* GetTitle() const = 0;
    virtual void Build() = 0;

    Box& AddSection(const std::string& title, float height);
    // Makes the button jump when it is pressed, so that every control here reacts.
    Button& Live(Button& button);

private:
    Object* room = nullptr;
};
