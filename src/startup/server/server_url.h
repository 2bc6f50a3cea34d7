#pragma once

#include "framework/instance.h"

class ServerUrlInstance;

// The address of the game server. A change reaches all instances immediately, and lasts until the app ends.
class ServerUrlModelSO : public ModelSO<ServerUrlInstance> {
public:
    std::string url;  // without a "/" at its end: every path begins with one
    void Fields(FieldList& fields) override;
};

class ServerUrlInstance : public Instance<ServerUrlModelSO> {
public:
    std::string& Url() const { return GetModel()->url; }
};

// The identifiers of the developers' own devices, which play on the test server if there is one.
class AdminIDsSO : public SerializableDataAsset {
public:
    std::vector<std::string> adminIDs;
    void Fields(FieldList& fields) override;
};
