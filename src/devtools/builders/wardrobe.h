#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/interface/build.h"
#include "records/visuals/skins.h"

// One place on a figure at which a builder lets choose. Several may share a category of accessories.
struct Section {
    enum class Need { Always, Optional };  // an optional one begins with no piece at all

    const char* name;
    const char* pieceCategoryID;
    Need need;
    std::vector<std::string> colorIDList = {};  // its primary colour key, and perhaps a secondary one
};

// A section on the screen, and the piece that is chosen for it.
class ModularSkeletonSectionButton : public Component {
public:
    explicit ModularSkeletonSectionButton(const Section& section) : section(section) {}

    const Section& section;
    std::vector<std::string> pieces;  // never empty; "" is no piece
    int pieceIndex = 0;

    const std::string& GetPiece() const { return pieces[pieceIndex]; }
    void Build();
    void SetSelectedSection(bool isSelected);
    void ShowPiece();

private:
    Frame* sectionMark = nullptr;
    Label* pieceName = nullptr;
};

// The sections of a builder, and below them the arrows that step the selected one through a catalogue.
class Wardrobe : public Component {
public:
    using Catalogue = std::vector<ModularPiecesCategory>;

    Event<const Section&> OnTypeSelected;
    Event<> OnChanged;  // another composition

    static float FindHeight(std::size_t sections, int columns);
    void Build(std::span<const Section> sections, int columns);

    // Sections keep their positions, as far as the new catalogue has them.
    void SetCatalogue(const Catalogue& newCatalogue);
    void Select(std::size_t index);
    void SetSkinByIndex(int step);
    void RandomizeCharacter();
    // Each section takes the first of these pieces that is still free. Answers how many were left over.
    int Load(const std::vector<ModularPieceCategory>& skinsToAdd);

    ModularPieceCategory GetPiece(const std::string& categoryID) const;
    std::vector<ModularPieceCategory> GetAccessories(const std::string& categoryID) const;  // each once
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
