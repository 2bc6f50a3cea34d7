#include "widgets/unused/property_panel.h"

#include "engine/interface/build.h"
#include "framework/string_formatter.h"

constexpr float height = 64;  // of the picture, which is a square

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
    SetPropertyAmountText(StringFormatter::StringifyAmount(amount.propertyValue));
    SetPropertyAmountName(property.propertyName);
}

void PropertyPanel::SetPropertyAmountText(std::string text) {
    _originalAmount = std::move(text);
    propertyAmount->text = FillIn(_amountFormatting, _originalAmount);
}

void PropertyPanel::SetPropertyAmountName(std::string name) {
    _originalName = std::move(name);
    propertyName->text = FillIn(_nameFormatting, _originalName);
}
