#pragma once

#include <vector>

// A run uses up its key or ticket before the server has said what it is worth. Until its prize is paid, the
// device remembers the run by one number, its result. So the prize can still be paid if the game is closed
// before that. Only an answer from the server settles the debt; a missing answer never does. Both the debt
// and its settlement reach the disk with a save.
class OwedPrizes {
public:
    constexpr explicit OwedPrizes(const char* preference) : key(preference) {}

    void Add(int result) const;
    std::vector<int> List() const;  // oldest first
    // Call this in the frame in which a run with this result is paid, or when the server says that it is
    // worth nothing.
    void Settle(int result) const;

private:
    const char* key;
};
