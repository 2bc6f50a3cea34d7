#include "devtools/builders/wardrobe.h"

#include <fmt/format.h>

#include <algorithm>

#include "devtools/builders/builder_pieces.h"
#include "engine/objects/tween.h"
#include "engine/random.h"

namespace {

constexpr float sectionHeight = 88, sectionGap = 8, stepperHeight = 100;
constexpr float markSeconds = 0.12f;
constexpr char noPiece[] = "None";

}  // namespace

// --- A section ---

void ModularSkeletonSectionButton::Build() {
    sectionMark = &AddFrame(*this, Fill(), frames::panel, theme::card, 0.5f);
    sectionMark->receivesTouches = false;
    AddLabel(*this, {Stretch(8, 8), Top(10, 34)}, section.name, {26, theme::text}, Align::Center);
    pieceName =
        &AddLabel(*this, {Stretch(8, 8), Top(46, 30)}, "", {24, theme::number, Font::Narrow}, Align::Center);
}

void ModularSkeletonSectionButton::SetSelectedSection(bool isSelected) {
    tween::Kill(*sectionMark);
    tween::To(*sectionMark, &Frame::color, isSelected ? theme::selected : theme::card, markSeconds);
}

void ModularSkeletonSectionButton::ShowPiece() {
    const std::string& piece = GetPiece();
    // Shows "Strong_Gloves" as "Gloves", without the name of the body.
    pieceName->text = piece.empty() ? noPiece : piece.substr(piece.find('_') + 1);
    pieceName->color = piece.empty() ? theme::mutedText : theme::number;
}

// --- The screen ---

float Wardrobe::FindHeight(std::size_t sections, int columns) {
    const std::size_t rows = (sections + columns - 1) / columns;
    return static_cast<float>(rows) * (sectionHeight + sectionGap) + stepperHeight + 4;
}

void Wardrobe::Build(std::span<const Section> sections, int columns) {
    for (int i = 0; i < std::ssize(sections); ++i) {
        const int row = i / columns;
        const Place place = {Column(i % columns, columns),
                             Top(static_cast<float>(row) * (sectionHeight + sectionGap), sectionHeight)};
        Button& button = AddBareButton(*this, sections[i].name, place);
        sectionButtons.push_back(&button.GetObject().Add<ModularSkeletonSectionButton>(sections[i]));
        sectionButtons.back()->Build();
        button.OnClick.Add(*this, [this, i] { Select(i); });
    }
    sectionButtonSelected = sectionButtons.front();

    const StepperParts arrows = AddStepper(*this, "Piece", {Stretch(), Bottom(0, stepperHeight)});
    categoryNameText =
        &AddLabel(arrows.well, {Stretch(20, 20), Top(10, 30)}, "", {24, theme::mutedText}, Align::Center);
    pieceNameText =
        &AddLabel(arrows.well, {Stretch(130, 130), Top(40, 50)}, "", {42, theme::text}, Align::Center);
    positionText = &AddLabel(arrows.well, {Right(22, 110), Middle(40)}, "", theme::small, Align::Right);
    arrows.left.OnClick.Add(*this, [this] { SetSkinByIndex(-1); });
    arrows.right.OnClick.Add(*this, [this] { SetSkinByIndex(1); });
}

void Wardrobe::Select(std::size_t index) {
    sectionButtonSelected = sectionButtons[index];
    for (auto* button : sectionButtons) button->SetSelectedSection(button == sectionButtonSelected);
    ShowChoice();
    OnTypeSelected.Raise(sectionButtonSelected->section);
}

void Wardrobe::ShowChoice() {
    const ModularSkeletonSectionButton& selected = *sectionButtonSelected;
    categoryNameText->text = selected.section.pieceCategoryID;
    pieceNameText->text = selected.GetPiece().empty() ? noPiece : selected.GetPiece();
    positionText->text = fmt::format("{} / {}", selected.pieceIndex + 1, selected.pieces.size());
}

void Wardrobe::Changed() {
    for (auto* button : sectionButtons) button->ShowPiece();
    ShowChoice();
    OnChanged.Raise();
}

// --- Choosing ---

const ModularPiecesCategory* Wardrobe::FindCategory(const Section& section) const {
    const auto found =
        std::ranges::find(*catalogue, section.pieceCategoryID, &ModularPiecesCategory::modularCategoryID);
    return found == catalogue->end() ? nullptr : &*found;
}

void Wardrobe::SetCatalogue(const Catalogue& newCatalogue) {
    catalogue = &newCatalogue;
    for (auto* button : sectionButtons) {
        const ModularPiecesCategory* category = FindCategory(button->section);
        std::vector<std::string>& pieces = button->pieces;
        pieces = category ? category->modularCategoryPieces : std::vector<std::string>();
        if (pieces.empty() || button->section.need == Section::Need::Optional)
            pieces.insert(pieces.begin(), "");
        if (button->pieceIndex >= std::ssize(pieces)) button->pieceIndex = 0;
    }
    Changed();
}

void Wardrobe::SetSkinByIndex(int step) {
    const int count = static_cast<int>(sectionButtonSelected->pieces.size());
    sectionButtonSelected->pieceIndex = (sectionButtonSelected->pieceIndex + step + count) % count;
    Changed();
}

void Wardrobe::RandomizeCharacter() {
    for (auto* button : sectionButtons)
        button->pieceIndex = RandomInt(0, static_cast<int>(button->pieces.size()));
    Changed();
}

int Wardrobe::Load(const std::vector<ModularPieceCategory>& skinsToAdd) {
    std::vector<std::string> free;
    for (const ModularPieceCategory& piece : skinsToAdd) {
        if (!piece.modularCategoryPiece.empty()) free.push_back(piece.FullName());
    }
    for (auto* button : sectionButtons) {
        button->pieceIndex = 0;
        for (int i = 0; i < std::ssize(button->pieces); ++i) {
            if (std::erase(free, button->section.pieceCategoryID + button->pieces[i]) == 0) continue;
            button->pieceIndex = i;
            break;
        }
    }
    Changed();
    return static_cast<int>(free.size());
}

// --- What was chosen ---

ModularPieceCategory Wardrobe::GetPiece(const std::string& categoryID) const {
    const std::vector<ModularPieceCategory> chosen = GetAccessories(categoryID);
    return chosen.empty() ? ModularPieceCategory{categoryID} : chosen.front();
}

std::vector<ModularPieceCategory> Wardrobe::GetAccessories(const std::string& categoryID) const {
    std::vector<ModularPieceCategory> chosen;
    for (const auto* button : sectionButtons) {
        const std::string& piece = button->GetPiece();
        if (button->section.pieceCategoryID != categoryID || piece.empty()) continue;
        if (std::ranges::count(chosen, piece, &ModularPieceCategory::modularCategoryPiece) == 0) {
            chosen.push_back({categoryID, piece});
        }
    }
    return chosen;
}

// Lists the bindings of each category only once, even if several sections share it.
std::vector<ModularPiecesColor> Wardrobe::GetBindings() const {
    std::vector<ModularPiecesColor> bindings;
    std::vector<const ModularPiecesCategory*> bound;
    for (const auto* button : sectionButtons) {
        const ModularPiecesCategory* category = FindCategory(button->section);
        if (!category || std::ranges::count(bound, category) > 0) continue;
        bound.push_back(category);
        bindings.insert(bindings.end(), category->modularColors.begin(), category->modularColors.end());
    }
    return bindings;
}
