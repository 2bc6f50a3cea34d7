#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/interface/build.h"
#include "records/visuals/skins.h"

// One part of a figure for which pieces can be chosen. Several may share a category of accessories.
struct Section {
    enum class Need { Always, Optional };  // an optional section can be empty, and starts empty

    const char* name;
    const char* pieceCategoryID;
    Need need;
    std::vector<std::string> colorIDList = {};  // the keys of its primary and secondary colour, if any
};

// A section on the screen, and the piece that is chosen for it.
class ModularSkeletonSectionButton : public Component {
public:
    explicit ModularSkeletonSectionButton(const Section& section) : section(section) {}

    const Section& section;
    std::vector<std::string> pieces;  // never empty; "" stands for no piece
    int pieceIndex = 0;

    const std::string& GetPiece() const { return pieces[pieceIndex]; }
    void Build();
    void SetSelectedSection(bool isSelected);
    void ShowPiece();

private:
    Frame* sectionMark = nullptr;
    Label* pieceName = nullptr;
};

// The sections of a builder. The arrows below them step through the pieces for the selected section.
class Wardrobe : public Component {
public:
    using Catalogue = std::vector<ModularPiecesCategory>;

    Event<const Section&> OnTypeSelected;
    Event<> OnChanged;  // raised when other pieces are chosen

    static float FindHeight(std::size_t sections, int columns);
    void Build(std::span<const Section> sections, int columns);

    // Each section keeps its position in the list of pieces, if the new catalogue has that many.
    void SetCatalogue(const Catalogue& newCatalogue);
    void Select(std::size_t index);
    void SetSkinByIndex(int step);
    void RandomizeCharacter();
    // Each section takes one of these pieces, if one that fits is left. Returns how many were left over.
    int Load(const std::vector<ModularPieceCategory>& skinsToAdd);

    ModularPieceCategory GetPiece(const std::string& categoryID) const;
    std::vector<ModularPieceCategory> GetAccessories(const std::string& categoryID) const;  // no duplicates
    std::vector<ModularPiecesColor> GetBindings() const;

private:
    const ModularPiecesCategory* FindCategory(const Section& section) const;
    void ShowChoice();
    void Changed();

    const Catalogue* catalogue = nullptr;
    std::vector<ModularSkeletonSectionButton*> sectionButtons;
    ModularSkeletonSectionButton* sectionButtonSelected = nullptr;
    Label *categoryNameText = nullptr, *pieceNameText = nullptr, *positionText = nullptr;
};
