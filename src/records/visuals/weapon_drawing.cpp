#include "records/visuals/weapon_drawing.h"

#include "engine/content/content.h"

const AssetClasses<WeaponDrawingSO> weaponDrawingClasses;

void WeaponDrawingSO::Fields(FieldList& fields) {
    fields("picture", picture);
    fields("supportHand", supportHand);
    fields("triggerHand", triggerHand);
    fields("muzzle", muzzle);
}
