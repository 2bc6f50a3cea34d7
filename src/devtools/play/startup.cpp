#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/interface/controls.h"
#include "platform/services/notifications.h"

namespace {

// Finds the next button to press: the player accepts everything, and retries if the server did not answer.
const char* FindAnswer() {
    for (const char* answer : {"Accept", "Retry connection"}) {
        if (FindControl(answer)) return answer;
    }
    return nullptr;
}

const RegisteredReadyShare consent("the questions at the start", [] {
    const char* answer = FindAnswer();
    if (answer) PressControl(answer);
    return !answer;
});

const RegisteredHabit agree("agree", RegisteredHabit::reflex, FindAnswer, [] { return Press(FindAnswer()); });

const RegisteredReading reminders("reminders", "how many reminders are scheduled on the phone",
                                  [] { return GetScheduledNotifications().size(); });

}  // namespace
