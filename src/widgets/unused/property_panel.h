#pragma once

#include "engine/objects/object.h"
#include "framework/property.h"

class Image;
class Label;

// One property with its picture, name and value.
class PropertyPanel : public Component {
public:
    bool _showImage = false;
    std::string _amountFormatting = "{0}", _nameFormatting = "{0}";

    Image* propertyImage = nullptr;
    Label* propertyName = nullptr;
    Label* propertyAmount = nullptr;

    void Wake() override;
    void SetProperty(PropertySO* property, float value);
    void SetProperty(const PropertyAmount& amount);

    // The two texts as they were before formatting.
    const std::string& GetPropertyAmountText() const { return _originalAmount; }
    const std::string& GetPropertyAmountName() const { return _originalName; }
    void SetPropertyAmountText(std::string text);
    void SetPropertyAmountName(std::string name);

private:
    std::string _originalAmount, _originalName;
};
