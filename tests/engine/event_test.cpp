#include "engine/objects/event.h"

#include <gtest/gtest.h>

namespace {

struct Listener : Tracked {
    Event<int>* event = nullptr;
    std::vector<int> heard;

    void Hear(int value) { heard.push_back(value); }
    void HearOnce(int value) {
        heard.push_back(value);
        event->Remove(*this, &Listener::HearOnce);
    }
    void HearAndInvite(int value) {
        heard.push_back(value);
        event->Add(*this, &Listener::Hear);
    }
    void HearDown(int value) {
        heard.push_back(value);
        if (value > 0) event->Raise(value - 1);
    }
};

TEST(Event, CallsTwiceWhatWasAddedTwiceAndRemovesBothAtOnce) {
    Event<int> event;
    Listener listener;
    event.Add(listener, &Listener::Hear);
    event.Add(listener, &Listener::Hear);
    event.Raise(1);
    event.Remove(listener, &Listener::Hear);
    event.Raise(2);
    EXPECT_EQ(listener.heard, (std::vector{1, 1}));
}

TEST(Event, MayBeChangedAndRaisedByItsListeners) {
    Event<int> event;
    Listener once, inviting, nested;
    once.event = inviting.event = nested.event = &event;
    event.Add(once, &Listener::HearOnce);
    event.Add(inviting, &Listener::HearAndInvite);
    event.Add(nested, &Listener::HearDown);
    event.Raise(1);
    EXPECT_EQ(once.heard, (std::vector{1}));
    // The listener that was added during the first raise is called by the raise inside it, but not by the
    // first raise itself. The one that was added during the inner raise is not called by either.
    EXPECT_EQ(inviting.heard, (std::vector{1, 0, 0}));
    EXPECT_EQ(nested.heard, (std::vector{1, 0}));
}

TEST(Event, ListenersDieWithTheirOwnerEvenWhileItIsRaised) {
    Event<int> event;
    auto first = std::make_unique<Listener>(), second = std::make_unique<Listener>();
    int calls = 0;
    event.Add(*first, [&](int) {
        ++calls;
        second.reset();
    });
    event.Add(*second, [&](int) { ++calls; });
    event.Raise(1);
    EXPECT_EQ(calls, 1);
}

TEST(Event, ForgetsListenersThatAreGoneEvenIfItIsNeverRaised) {
    Event<int> event;
    const auto held = std::make_shared<int>();
    for (int i = 0; i < 1000; ++i) {
        Listener shortLived;
        event.Add(shortLived, [held](int) {});
    }
    EXPECT_LT(held.use_count(), 20);
}

}  // namespace
