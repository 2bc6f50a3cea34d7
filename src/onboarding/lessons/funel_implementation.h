#pragma once

#include <functional>
#include <string>

#include "engine/objects/object.h"
#include "records/onboarding/lessons.h"

class FunelManager;
class ResourceAmount;

// Who is speaking. In the alternative cast, others play the captain and the sergeant, under the same names.
enum class Speaker { Captain, Sergeant, Grandma, HappyGrandma, Grandgirl };

// The base of every lesson, with the functions that lesson scripts are written with:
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
// While a lesson waits for a control to be pressed, the fight is stopped, and nothing else can be touched. To
// keep this from locking a player out, the lesson ends after some seconds if the control is missing or
// covered, or if pressing it has no effect. It then counts as passed.
class FunelImplementation : public Component {
public:
    FunelUnitSO* funelModelReference = nullptr;
    Event<FunelUnitSO*> OnFunelFinished;
    bool started = false;

    // Returns whether the lesson should start, judging by its record, its content and its own conditions.
    bool IsDue() const;
    // Returns whether the player has already done what the lesson shows. If so, the lesson counts as passed.
    virtual bool IsGoalReached() const { return false; }
    // Gives the player the lesson's gift, even if the lesson is not shown.
    virtual void BringGift() {}
    // Returns whether the lesson still makes sense if the fight goes on while the player is away.
    virtual bool MayFightGoOn() const { return true; }
    void StartFunel();
    void Finish();  // can be called at any point of the lesson

protected:
    virtual bool MeetConditions() const { return true; }
    virtual Routine FunelSequence() = 0;
    virtual void Finished() {}  // the next lesson may already be running

    // Shows a line until the player taps the box. The alternative cast says `grannyLine`, if there is one.
    Routine Say(Speaker speaker, std::string line, std::string grannyLine = {});
    // Like `Say`, but keeps this part of the screen free.
    Routine SayAbout(std::string path, Speaker speaker, std::string line, std::string grannyLine = {});
    // The first half of `Say`, for a line during which something happens. `WaitForTap` is the second half.
    void BeginLine(Speaker speaker, const std::string& line, const std::string& grannyLine = {});
    Object* BeginLineAbout(const std::string& path, Speaker speaker, const std::string& line,
                           const std::string& grannyLine = {});
    // Ignores taps at first: the second half of a double tap is not meant for this line.
    Routine WaitForTap(float deafSeconds = 0.3f);

    // These point at the control with this path, and wait for a press. All but `Press` skip what has already
    // been done.
    Routine Press(std::string path);
    Routine PressUntil(std::string path, std::function<bool()> isDone);
    Routine Open(std::string path, std::string window);
    Routine Close(std::string path, std::string window);

    // Lets the player use an open window for up to this long: he may look, tap, and close it himself.
    Routine LeaveTo(std::string window, float longestSeconds);
    // Does nothing if no summoned cards are shown. Otherwise the player looks at them, and then closes them.
    Routine AdmireCards();

    // Frames a part of the screen for the player to look at, but not touch. Does nothing if it is not there.
    Routine Show(std::string path, float seconds);
    // Waits while the player can only watch.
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

// Gives the player what he lacks of this amount, so that he can do what the lesson shows.
void TopUp(const ResourceAmount& needed);

// The scripts of all lessons, by lesson ID.
class RegisteredLessons {
public:
    static bool HasScript(const FunelUnitSO& model);
    // Returns null if the lesson has no script.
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

// For lessons that show nothing: when their turn comes, they count as passed.
class SilentLesson : public FunelImplementation {
    bool IsGoalReached() const override { return true; }
    Routine FunelSequence() override { co_return; }
};
