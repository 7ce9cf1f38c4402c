/*
 * Turns parsed data into field values, and copies records field by field. Simple readers check the
 * data first, and on a mismatch report through the FieldReader and leave the value as it was;
 * curves, gradients and class references are replaced even then. Records look up their fields by
 * name and hand each to its type's own reader, which may come back here for nested records. The
 * reader's Enter and Leave keep the path for messages in step with that descent.
 */
#include "Engine/Core/FieldTypes.h"

#include "Engine/Core/Numbers.h"

#include <cmath>
#include <limits>

namespace
{
// A list of at least and at most so many numbers.
bool ReadNumbers(const Data& data, size_t least, std::initializer_list<float*> values, FieldReader& reader)
{
    const std::vector<Data>& items = data.items();
    bool fits = data.isList() && items.size() >= least && items.size() <= values.size();
    // All items are checked before the first is written, so a list with one bad item changes none
    // of the targets.
    for (const Data& item : items)
        fits = fits && item.isNumber();
    if (!fits)
    {
        reader.Fail(least == values.size() ? Format("a list of {0} numbers is expected", least) : Format("a list of {0} to {1} numbers is expected", least, values.size()));
        return false;
    }
    // Only as many targets are written as there are items; the rest keep what the caller put
    // there.
    for (size_t i = 0; i < items.size(); ++i)
        *values.begin()[i] = static_cast<float>(items[i].number());
    return true;
}

template <class Whole> void ReadWhole(Whole& value, const Data& data, FieldReader& reader)
{
    // Beyond 2^53 the file's number is no longer exact.
    static constexpr double kLargest = std::min(9007199254740992.0, static_cast<double>(std::numeric_limits<Whole>::max()));
    // The limit is the smaller of 2^53 and the type's maximum, applied to both signs: an int takes
    // -2147483647 to 2147483647. A fraction such as 2.5 fails the trunc comparison, and so does
    // NaN, which equals nothing.
    const double number = data.number();
    if (!data.isNumber() || std::trunc(number) != number || std::abs(number) > kLargest)
        return reader.Fail("a whole number is expected");
    value = static_cast<Whole>(number);
}

std::vector<Vector2> ReadPoints(const Data& data, FieldReader& reader)
{
    std::vector<Vector2> points;
    if (!data.isList())
        reader.Fail("a curve is a list of [time, value], {\"linear\": [...]} or a number");
    for (const Data& item : data.items())
    {
        Vector2 point;
        // A bad point is reported and left out, while the others still make up the curve.
        if (ReadNumbers(item, 2, { &point.x, &point.y }, reader))
            points.push_back(point);
    }
    return points;
}

bool IsHexColor(const std::string& text)
{
    // The length counts the '#', so 7 means six digits and 9 means eight. Testing it first also
    // makes sure that text[0] exists.
    return (text.size() == 7 || text.size() == 9) && text[0] == '#' && text.find_first_not_of("0123456789abcdefABCDEF", 1) == std::string::npos;
}
}

void FieldTypes::Read(bool& value, const Data& data, FieldReader& reader)
{
    if (data.kind() != Data::Kind::kFlag)
        return reader.Fail("true or false is expected");
    value = data.flag();
}

void FieldTypes::Read(int& value, const Data& data, FieldReader& reader) { ReadWhole(value, data, reader); }
void FieldTypes::Read(int64_t& value, const Data& data, FieldReader& reader) { ReadWhole(value, data, reader); }

void FieldTypes::Read(double& value, const Data& data, FieldReader& reader)
{
    if (!data.isNumber())
        return reader.Fail("a number is expected");
    value = data.number();
}

void FieldTypes::Read(float& value, const Data& data, FieldReader& reader)
{
    // Starts from the present value, so that after a failure the same number is written back.
    double number = value;
    Read(number, data, reader);
    value = static_cast<float>(number);
}

void FieldTypes::Read(std::string& value, const Data& data, FieldReader& reader)
{
    if (!data.isText())
        return reader.Fail("a text is expected");
    value = data.text();
}

void FieldTypes::Read(Vector2& value, const Data& data, FieldReader& reader)
{
    if (data.isNumber())
        value.x = value.y = static_cast<float>(data.number());
    else
        ReadNumbers(data, 2, { &value.x, &value.y }, reader);
}

void FieldTypes::Read(Vector3& value, const Data& data, FieldReader& reader)
{
    // One number fills all three: 2 gives (2, 2, 2). A list goes through a fresh vector, so that
    // with [x, y] the z is that of a default Vector3 and not a leftover of the old value.
    if (data.isNumber())
        value.x = value.y = value.z = static_cast<float>(data.number());
    else if (Vector3 stated; ReadNumbers(data, 2, { &stated.x, &stated.y, &stated.z }, reader))
        value = stated;
}

void FieldTypes::Read(Vector4& value, const Data& data, FieldReader& reader) { ReadNumbers(data, 4, { &value.x, &value.y, &value.z, &value.w }, reader); }

void FieldTypes::Read(Quaternion& value, const Data& data, FieldReader& reader)
{
    // The three angles are gathered apart, because the quaternion can be built only once all of
    // them have been read.
    Vector3 angles;
    if (ReadNumbers(data, 3, { &angles.x, &angles.y, &angles.z }, reader))
        value = Quaternion::Euler(angles);
}

void FieldTypes::Read(Color& value, const Data& data, FieldReader& reader)
{
    if (data.isList())
    {
        // Three or four numbers are accepted. Without the fourth, alpha comes from a default
        // Color, not from the colour that was there before.
        if (Color stated; ReadNumbers(data, 3, { &stated.r, &stated.g, &stated.b, &stated.a }, reader))
            value = stated;
    }
    else if (IsHexColor(data.text()))
        value = Color::Hex(data.text());
    else
        reader.Fail("a colour is \"#rrggbb\", \"#rrggbbaa\" or a list of numbers");
}

void FieldTypes::Read(Rect& value, const Data& data, FieldReader& reader) { ReadNumbers(data, 4, { &value.x, &value.y, &value.width, &value.height }, reader); }

void FieldTypes::Read(Bounds& value, const Data& data, FieldReader& reader)
{
    if (!data.isRecord())
        return reader.Fail("a box is {\"center\": [...], \"size\": [...]}");
    // Both parts start from the present box, so a part that is absent or unreadable stays:
    // {"size": 2} keeps the centre and makes the size (2, 2, 2).
    Vector3 center = value.center;
    Vector3 size = value.size();
    if (const Data* stated = data.Find("center"))
        Read(center, *stated, reader);
    if (const Data* stated = data.Find("size"))
        Read(size, *stated, reader);
    value = Bounds(center, size);
}

void FieldTypes::Read(Curve& value, const Data& data, FieldReader& reader)
{
    // A plain number n becomes a single key at time 0 with the value n. Otherwise "linear" must be
    // looked for before the data is taken as a list of smooth points.
    if (data.isNumber())
        value = Curve::Linear({ Vector2(0, static_cast<float>(data.number())) });
    else if (const Data* linear = data.Find("linear"))
        value = Curve::Linear(ReadPoints(*linear, reader));
    else
        value = Curve::Smooth(ReadPoints(data, reader));
}

void FieldTypes::Read(Gradient& value, const Data& data, FieldReader& reader)
{
    if (!data.isList())
        return reader.Fail("a gradient is a list of [time, colour]");
    // The old keys go before the new ones are read. A malformed entry ends the reading but keeps
    // the keys before it: if the third of four is wrong, two remain.
    value = Gradient();
    for (const Data& item : data.items())
    {
        if (item.items().size() != 2 || !item.items()[0].isNumber())
            return reader.Fail("a gradient is a list of [time, colour]");
        Gradient::Key key{ static_cast<float>(item.items()[0].number()), {} };
        // A colour that can't be read is reported, yet its key is still added, with the default
        // colour.
        Read(key.color, item.items()[1], reader);
        value.AddKey(key);
    }
}

void FieldTypes::Read(ClassInfo& value, const Data& data, FieldReader& reader)
{
    // Cleared first, so both no data and an unknown name leave the field without a class; only the
    // unknown name is a failure.
    value = {};
    if (data.isNone())
        return;
    // Either the full or the short name fits, and only registered classes count. The search
    // doesn't stop at a hit, so if two classes share a name the later one is taken.
    for (const ClassData* known : Registry::All())
        if (known->registered && (known->name == data.text() || known->shortName == data.text()))
            value = ClassInfo(known);
    if (!value)
        reader.Fail("there is no class '" + data.text() + "'");
}

int FieldTypes::ReadEnum(const std::type_info& type, int otherwise, const Data& data, FieldReader& reader)
{
    if (!data.isText())
    {
        reader.Fail("a name is expected");
        return otherwise;
    }
    int value = 0;
    // Starting from 0, a single name gives exactly its own number, and joined names are combined
    // by bits: members 1 and 4 give 5. One unknown name discards the whole text and returns
    // otherwise, which Value passes as the field's present value.
    for (const std::string& part : Text::Split(data.text(), "|", false))
    {
        const std::optional<int> member = EnumRegistry::Value(type, Text::Trim(part));
        if (!member)
        {
            reader.Fail("'" + part + "' is not one of " + ClassInfo::OfType(type).name());
            return otherwise;
        }
        value |= *member;
    }
    return value;
}

void FieldTypes::ReadRecord(void* record, const std::type_info& type, const Data& data, FieldReader& reader)
{
    // The memory behind record must really hold an object of this type, since the fields are found
    // in it by the type's description alone.
    const ClassInfo info = ClassInfo::OfType(type);
    if (!data.isRecord())
        return reader.Fail("a record is expected (" + info.name() + ")");
    const std::vector<const FieldData*> fields = info.Fields();
    // Goes by the names in the data, so fields that aren't mentioned keep their values. An unknown
    // name is reported and the remaining ones are still read.
    for (const auto& [name, value] : data.members())
    {
        reader.Enter(name);
        const auto field = std::find_if(fields.begin(), fields.end(), [&](const FieldData* f) { return f->name == name; });
        if (field == fields.end())
            reader.Fail(info.name() + " has no such field");
        else
            (*field)->type->read((*field)->InRecord(record, *info.data()), value, reader);
        // Must match the Enter above on both branches, or later problems would be logged under a
        // wrong path.
        reader.Leave();
    }
}

void FieldTypes::CopyRecord(const void* from, void* to, const std::type_info& type, const CopyMap& map)
{
    const ClassInfo info = ClassInfo::OfType(type);
    // Value's Copy has already assigned the whole record, which left references pointing to the
    // originals. Copying each field again by its type sends them through the map, so that a
    // reference within the copied tree ends up at the copy. The const_cast only serves to find the
    // field; the source is handed on as const.
    for (const FieldData* field : info.Fields())
        field->type->copy(field->InRecord(const_cast<void*>(from), *info.data()), field->InRecord(to, *info.data()), map);
}
