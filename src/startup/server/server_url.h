#pragma once

#include "framework/instance.h"

class ServerUrlInstance;

// Where the game server is. Whoever holds an instance sees a change at once; it lasts until the app ends.
class ServerUrlModelSO : public ModelSO<ServerUrlInstance> {
public:
    std::string url;  // without a "/" at its end: every path begins with one
    void Fields(FieldList& fields) override;
};

class ServerUrlInstance : public Instance<ServerUrlModelSO> {
public:
    std::string& Url() const { return GetModel()->url; }
};

// The developers' own devices, by their identifiers. They play on a test server.
class AdminIDsSO : public SerializableDataAsset {
public:
    std::vector<std::string> adminIDs;
    void Fields(FieldList& fields) override;
};
