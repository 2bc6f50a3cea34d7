#pragma once

#include <vector>

// A try takes its key or ticket before the server has said what it is worth. Until its prize is paid the
// device remembers it, with one number that tells how far it came, so that a try which is cut off there is
// paid later. Only an answer of the server ends the debt, never the lack of one. Both the debt and its end
// reach the disk with a save.
class OwedPrizes {
public:
    constexpr explicit OwedPrizes(const char* preference) : key(preference) {}

    void Add(int result) const;
    std::vector<int> List() const;  // the oldest first
    // In the frame in which one with this result is paid, or the server says that it is worth nothing.
    void Settle(int result) const;

private:
    const char* key;
};
