#include "startup/server/server_url.h"

const AssetClasses<ServerUrlModelSO, AdminIDsSO> serverUrlClasses;

void ServerUrlModelSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("url", url);
}

void AdminIDsSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("adminIDs", adminIDs);
}
