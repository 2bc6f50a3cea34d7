#include "engine/interface/typewriter.h"

#include <gtest/gtest.h>

#include "engine/frame.h"

namespace {

TEST(Typewriter, NeverShowsHalfATagOrHalfALetter) {
    Label& label = Create("line", nullptr).Add<Label>();
    const RoutineHandle typing = label.StartRoutine(TypeOut(label, "a<b>é</b><open"));
    std::vector<std::string> seen;
    for (; typing.IsRunning(); StepFrame(0.005f)) {
        if (seen.empty() || seen.back() != label.text) seen.push_back(label.text);
    }
    EXPECT_EQ(seen, (std::vector<std::string>{"a", "a<b>", "a<b>é", "a<b>é</b>"}));
    Destroy(label.GetObject());
}

}  // namespace
