// ImportantMessageGems.h
// Gems that the player got, or how saving a photo went: a picture, a title and perhaps a second line.
#pragma once

#include "Scripts/MessageSystem/ImportantMessageTypes/ImportantMessage.h"
#include "Scripts/MessageSystem/ImportantMessageTypes/ImportantMessageGemsData.h"

#include <string>

class TextBox;

class ImportantMessageGems : public ImportantMessage
{
public:
    std::string title;
    std::string text;                           // the second line
    ImportantMessageGemsData data;

    void Initialize(MessageSystem& messageSystem) override;

private:
    static const ComponentClass<ImportantMessageGems> registered;

    void CreateBackground(Vector2 size);
    void CreateIcon(float height);
    void CreateText(Vector2 size);
    static TextBox* CreateLines(const char* name, const std::string& line, Material* material, SceneObject* parent, Vector2 size);
};
