#pragma once

#include <functional>
#include <string>

#include "engine/objects/object.h"
#include "records/onboarding/lessons.h"

class FunelManager;
class ResourceAmount;

// Who talks. In the alternative cast others stand in for the captain and the sergeant, under their names.
enum class Speaker { Captain, Sergeant, Grandma, HappyGrandma, Grandgirl };

// The base of every lesson: the words in which its script is written.
//
//     class FunelUnit_Mailbox : public FunelImplementation {
//         Routine FunelSequence() override {
//             co_await Say(Speaker::Captain, "Mail, soldier!", "A letter for you, Granny!");
//             co_await Open("Side buttons/Mailbox", "Mailbox");
//             co_await Press("Mailbox/Claim");
//         }
//     };
//     const RegisteredLesson<FunelUnit_Mailbox> mailbox("Mailbox");  // the ID of its FunelUnitSO
//
// From its first word to its last the fight stands still, and only what it points at can be touched. So that
// this never locks a player out, a control that stays away or covered, or whose press leads nowhere, ends the
// lesson after some seconds, as passed.
class FunelImplementation : public Component {
public:
    FunelUnitSO* funelModelReference = nullptr;
    Event<FunelUnitSO*> OnFunelFinished;
    bool started = false;

    // By its record, its content and its own conditions.
    bool IsDue() const;
    // He has done by himself what it would show: it passes unseen.
    virtual bool IsGoalReached() const { return false; }
    // What the lesson brings is his also then.
    virtual void BringGift() {}
    void StartFunel();
    void Finish();  // wherever it stands

protected:
    virtual bool MeetConditions() const { return true; }
    virtual Routine FunelSequence() = 0;
    virtual void Finished() {}  // the next lesson may have begun

    // Until the box is tapped. The second line is that of the alternative cast, where it has its own.
    Routine Say(Speaker speaker, std::string line, std::string grannyLine = {});
    // The same, and the box leaves this part of the screen free.
    Routine SayAbout(std::string path, Speaker speaker, std::string line, std::string grannyLine = {});
    // In two halves, for a line during which something happens.
    void BeginLine(Speaker speaker, const std::string& line, const std::string& grannyLine = {});
    Object* BeginLineAbout(const std::string& path, Speaker speaker, const std::string& line,
                           const std::string& grannyLine = {});
    // It takes none at first: the second half of a double tap is not meant for this line.
    Routine WaitForTap(float deafSeconds = 0.3f);

    // Each points at a control, by its path, and waits. What holds already is skipped.
    Routine Press(std::string path);
    Routine PressUntil(std::string path, std::function<bool()> isDone);
    Routine Open(std::string path, std::string window);
    Routine Close(std::string path, std::string window);

    // What his press has opened is his for so long: he looks, taps, and may close it himself.
    Routine LeaveTo(std::string window, float longestSeconds);

    // Frames a part of the screen that is only to be looked at; nothing, if it is not there.
    Routine Show(std::string path, float seconds);
    // The player looks on.
    Routine Pause(float seconds);
    Routine WaitAtMost(float seconds, std::function<bool()> condition);

    static FunelManager& Runner();

private:
    Routine Run();
    Routine WaitForControl(std::string path, const std::function<bool()>& isDone);
    Routine Ask(std::string path, const std::function<bool()>& isDone);
    Routine GiveUp(std::string why);

    int presses = 0;
    Ref<Object> lastControl;
};

// Gives the player what he lacks of this, so that he can do what he is shown.
void TopUp(const ResourceAmount& needed);

// The scripts, by the IDs of their lessons.
class RegisteredLessons {
public:
    static bool HasScript(const FunelUnitSO& model);
    // None for a lesson without a script.
    static FunelImplementation* AddScript(Object& object, FunelUnitSO& model);

protected:
    RegisteredLessons(const std::string& id, std::function<FunelImplementation&(Object&)> add);
};

template <class Script>
class RegisteredLesson : RegisteredLessons {
public:
    template <class... Args>
    explicit RegisteredLesson(const char* id, Args... args)
        : RegisteredLessons(id,
                            [args...](Object& object) -> Script& { return object.Add<Script>(args...); }) {}
};

// For what counts as a lesson and shows nothing: it passes as soon as it is due.
class SilentLesson : public FunelImplementation {
    bool IsGoalReached() const override { return true; }
    Routine FunelSequence() override { co_return; }
};
