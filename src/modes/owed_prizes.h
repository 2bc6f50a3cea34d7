#pragma once

#include <optional>

// A try takes its key or ticket before the server has said what it is worth. Until its prize is paid the
// device remembers it, with one number that tells how far it came, so that a try which is cut off there is
// paid later. Both the debt and its end reach the disk with a save.
class OwedPrizes {
public:
    constexpr explicit OwedPrizes(const char* preference) : key(preference) {}

    void Add(int result) const;
    std::optional<int> FindOldest() const;
    // In the frame in which the oldest is paid.
    void Settle() const;
    // The server has been asked again, and has nothing to say: it does not trouble every start from now on.
    void GiveUp() const;

private:
    const char* key;
};
