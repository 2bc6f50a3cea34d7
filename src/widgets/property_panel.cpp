#include "widgets/property_panel.h"

#include "framework/string_formatter.h"

namespace {

constexpr float height = 64;  // of the picture, and of the room before the texts

std::string Format(std::string pattern, std::string_view text) {
    constexpr std::string_view gap = "{0}";
    for (std::size_t at = pattern.find(gap); at != std::string::npos;
         at = pattern.find(gap, at + text.size())) {
        pattern.replace(at, gap.size(), text);
    }
    return pattern;
}

}  // namespace

void PropertyPanel::Wake() {
    propertyImage = &AddImage(*this, {Left(0, height), Middle(height)}, "");
    propertyName = &AddLabel(*this, {Stretch(height + theme::gap, 220), Middle(height)}, "");
    propertyAmount = &AddLabel(*this, {Right(0, 208), Middle(height)}, "", theme::amount, Align::Right);
}

void PropertyPanel::SetProperty(PropertySO* property, float value) {
    PropertyAmount amount;
    amount.SetModel(property);
    amount.propertyValue = value;
    SetProperty(amount);
}

void PropertyPanel::SetProperty(const PropertyAmount& amount) {
    const PropertySO& property = *amount.GetModel();
    propertyImage->GetObject().SetActive(_showImage);
    propertyImage->picture = property.propertyRepresentation;
    propertyName->text = Format(_nameFormatting, property.propertyName);
    propertyAmount->text = Format(_amountFormatting, StringFormatter::StringifyAmount(amount.propertyValue));
}
