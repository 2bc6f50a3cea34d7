#include "platform/fingerprint.h"

#include <cstdint>

std::string Fingerprint(std::string_view text) {  // FNV-1a
    std::uint64_t hash = 14695981039346656037u;
    for (const unsigned char c : text) hash = (hash ^ c) * 1099511628211u;
    return std::to_string(hash);
}
