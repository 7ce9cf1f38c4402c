/*
 * Expands a row of a template table into a full record, shaped like one written by hand. A row
 * that is a record is taken as it is; a row that is a list is matched with the family's columns,
 * and each column name is a path to the place of its value. Either kind gets the family's "from"
 * unless it has its own.
 */
#include "Engine/Assets/TemplateFamily.h"

#include "Engine/Assets/AssetProblems.h"

#include <algorithm>

using AssetProblems::Report;

namespace
{
// Finds the member or adds it with the given value, so that several columns can fill the same
// record.
Data& MemberOf(Data& record, std::string_view name, const Data& otherwise)
{
    for (auto& [key, value] : record.members())
        if (key == name)
            return value;
    return record.Set(name, otherwise);
}

Data& ChildOf(Data& record, const std::string& name)
{
    // "Preview/position" and "Preview/scale" have to end up in one child, so it is looked up by
    // name before a new one is added.
    std::vector<Data>& children = MemberOf(record, "children", Data::List()).items();
    const auto found = std::find_if(children.begin(), children.end(), [&](const Data& child) { return child["name"].text() == name; });
    if (found != children.end())
        return *found;
    children.push_back(Data::Record());
    children.back().Set("name", name);
    return children.back();
}

// "Preview/SpriteRenderer.sprite" or "Preview/position"
void SetCell(Data& record, std::string column, const Data& value)
{
    // "Preview/SpriteRenderer.sprite" goes down to the child Preview, which leaves
    // "SpriteRenderer.sprite"; the dot at 14 then gives components, SpriteRenderer, sprite.
    // Without a dot the value belongs to the object itself.
    Data* object = &record;
    for (size_t slash; (slash = column.find('/')) != std::string::npos; column.erase(0, slash + 1))
        object = &ChildOf(*object, column.substr(0, slash));
    const size_t dot = column.rfind('.');           // the class may have a namespace with dots
    if (dot == std::string::npos)
        object->Set(column, value);
    else
        MemberOf(MemberOf(*object, "components", Data::Record()), column.substr(0, dot), Data::Record()).Set(column.substr(dot + 1), value);
}
}

Data TemplateFamily::ToRecord(const PlacedData& family, const PlacedData& row)
{
    Data record = row->isRecord() ? *row.data : Data::Record();
    if (const Data* from = family->Find("from"); from && !record.Find("from"))
        record.Set("from", *from);
    if (row->isRecord())
        return record;

    const std::vector<Data>& columns = (*family.data)["columns"].items();
    if (!row->isList() || row->items().size() != columns.size())
    {
        // The record goes back with no cell applied, since values could land in the wrong columns.
        Report(row.place, "a row has one value for each of the " + std::to_string(columns.size()) + " columns");
        return record;
    }
    for (size_t i = 0; i < columns.size(); ++i)
        if (!row->items()[i].isNone())
            SetCell(record, columns[i].text(), row->items()[i]);
    return record;
}
