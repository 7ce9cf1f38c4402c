/*
 * Checks the encoders and parsers against fixed results, by round trips and with broken input.
 * Encrypted and packed bytes are compared with known output where other programs must be able to
 * read them, and unpacked again to see that nothing is lost. Refusals are expected as exceptions:
 * FormatError for ciphers and packers, DataError for JSON and XmlError for XML. The XML reader is
 * also driven node by node, since it has to hand out everything that precedes an error.
 */
#include "Engine/Files/Data.h"
#include "Engine/Files/Formats.h"
#include "Engine/Files/Xml.h"

#include <gtest/gtest.h>

// DES works on blocks of eight bytes and takes a key of eight, so both texts have exactly that
// length.
static const Bytes kKey = ToBytes("8bytekey");
static const Bytes kVector = ToBytes("vector00");

static std::string Hex(const Bytes& bytes)
{
    std::string text;
    // The high half of the byte comes first: 0xe8 gives 'e' and then '8'.
    for (const uint8_t byte : bytes)
        text += { "0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15] };
    return text;
}

TEST(Des, WritesWhatOtherProgramsRead)
{
    // Padding is always added, even to full blocks: 0 bytes become 8, 8 become 16 and 25 become
    // 32, with two hex digits for each byte.
    struct { const char* plain; const char* cipher; } cases[] = {
        { "", "e8571ab0172720d0" },
        { "12345678", "bcd2912e2455a93ff398b66061e11a82" },
        { "SuccessfullyLoaded|||True", "858216119083697e772616b80de0de463b3ca3b5e3e4c95898e34b7679364ffe" },
    };
    for (auto& c : cases)
    {
        const Bytes cipher = Formats::DesEncrypt(ToBytes(c.plain), kKey, kVector);
        EXPECT_EQ(Hex(cipher), c.cipher);
        EXPECT_EQ(ToText(Formats::DesDecrypt(cipher, kKey, kVector)), c.plain);
    }
}

TEST(Des, RefusesWhatIsNotEncrypted)
{
    EXPECT_THROW(Formats::DesDecrypt({}, kKey, kVector), FormatError);
    // 11 bytes are no whole number of blocks, so the length alone gives this one away.
    EXPECT_THROW(Formats::DesDecrypt(ToBytes("<pellmoor2>"), kKey, kVector), FormatError);
    // 16 bytes are two whole blocks, so the length check lets this through. The refusal has to
    // come from the padding, which is wrong after decrypting.
    EXPECT_THROW(Formats::DesDecrypt(ToBytes("<pellmoor2></>\r\n"), kKey, kVector), FormatError);
    EXPECT_THROW(Formats::DesEncrypt({}, ToBytes("short"), kVector), FormatError);
}

TEST(Packers, GiveTheBytesBack)
{
    Bytes plain(50'000);
    for (size_t i = 0; i < plain.size(); ++i)
        plain[i] = static_cast<uint8_t>(i * i / 64);
    for (const Bytes& bytes : { Bytes(), ToBytes("level=12\nname=Ann"), plain })
    {
        // The second argument is the most bytes that may come out. Exactly the real size must be
        // enough, also when it is 0.
        EXPECT_EQ(Formats::GzipUnpack(Formats::GzipPack(bytes), bytes.size()), bytes);
        EXPECT_EQ(Formats::Bzip2Unpack(Formats::Bzip2Pack(bytes), bytes.size()), bytes);
    }
    // 50,000 is 0xc350, stored in four bytes with the lowest first: 50 c3 00 00.
    EXPECT_EQ(Hex(Formats::Bzip2Pack(plain)).substr(0, 14), "50c30000425a68");       // the length, then "BZh"
    EXPECT_EQ(Hex(Formats::GzipPack(plain)).substr(0, 6), "1f8b08");
}

TEST(Packers, RefuseBrokenAndEndlessBytes)
{
    // Equal bytes pack very small, so the size of the packed input says little about how much
    // comes out. That is why unpacking needs a limit.
    const Bytes plain(100'000);
    for (const auto& [pack, unpack] : { std::pair(&Formats::GzipPack, &Formats::GzipUnpack), std::pair(&Formats::Bzip2Pack, &Formats::Bzip2Unpack) })
    {
        Bytes packed = pack(plain);
        // One byte less than needed must throw and not return a shortened result.
        EXPECT_THROW(unpack(packed, plain.size() - 1), FormatError);
        packed.pop_back();
        EXPECT_THROW(unpack(packed, plain.size()), FormatError);
        EXPECT_THROW(unpack({}, 10), FormatError);
    }
    Bytes wrongLength = Formats::Bzip2Pack(plain);
    // 100,000 is 0x186a0, so the first byte goes from a0 to 9f and the header now promises 99,999
    // bytes. That is still within the limit, so only comparing it with the real length can find
    // the error.
    --wrongLength[0];
    EXPECT_THROW(Formats::Bzip2Unpack(wrongLength, plain.size()), FormatError);
}

TEST(Packers, KnowTheUsualDigests)
{
    EXPECT_EQ(Formats::Base64(ToBytes("sheep")), "c2hlZXA=");
    EXPECT_EQ(Formats::Base64({}), "");
    EXPECT_EQ(Formats::Sha256(ToBytes("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

TEST(Json, KeepsOrderAndKinds)
{
    // Starts with a comment line, which the parser accepts. "z" stands before "a" to show that
    // names keep their order and aren't sorted.
    const Data data = Data::Parse("// a sheep\n{ \"z\": [1, -2.5, true, null], \"a\": { \"b\": \"\\u00e4\" } }", "sheep.json");
    EXPECT_EQ(data.members()[0].first, "z");
    EXPECT_EQ(data["z"].items()[1].number(), -2.5);
    EXPECT_TRUE(data["z"].items()[2].flag());
    EXPECT_TRUE(data["z"].items()[3].isNone());
    EXPECT_EQ(data["a"]["b"].text(), "\u00e4");
    // A missing name gives an empty value that can be asked again, so a chain of names needs no
    // check at each level.
    EXPECT_TRUE(data["a"]["c"]["d"].isNone());
    EXPECT_EQ(data.ToJson(), "{\"z\":[1,-2.5,true,null],\"a\":{\"b\":\"\u00e4\"}}");
}

TEST(Json, RecordsKeepEachNameOnce)
{
    Data data;
    data.Set("b", 1);
    data.Set("a", "x");
    // Setting a name again replaces its value where it stands: "b" stays in front of "a".
    data.Set("b", 0.5);
    EXPECT_EQ(data.ToJson(), "{\"b\":0.5,\"a\":\"x\"}");
}

TEST(Json, ErrorsNameFileAndLine)
{
    struct { std::string text; const char* start; } cases[] = {
        { "{\n\"a\": 1,\n\"b\": }", "x.json:3: " },
        { "", "x.json:1: " },
        { "{}\n{}", "x.json:2: " },
        { "{\n\"a\": 1,\n\"a\": 2 }", "x.json:3: 'a' occurs twice" },
        { std::string(100'000, '['), "x.json:1: too many levels" },
        { "[1e999]", "x.json:1: " },
    };
    for (auto& c : cases)
    {
        try
        {
            Data::Parse(c.text, "x.json");
            ADD_FAILURE() << c.text.substr(0, 50);
        }
        catch (const DataError& error)
        {
            EXPECT_TRUE(std::string(error.what()).starts_with(c.start)) << error.what();
        }
    }
}

TEST(Xml, IsReadNodeByNode)
{
    // Plain text, the entities and the CDATA part must arrive as one single text node. &#228; is
    // the decimal form of U+00E4.
    XmlReader reader(ToBytes("<?xml version=\"1.0\"?><!-- c --><root a=\"x &amp; y\"><name>a &lt; b &#228; <![CDATA[<c>]]></name>\r\n<empty/></root>"));
    ASSERT_TRUE(reader.ReadToFollowing("root"));
    EXPECT_EQ(reader.Attribute("a"), "x & y");
    EXPECT_FALSE(reader.HasAttribute("b"));
    ASSERT_TRUE(reader.ReadToFollowing("name"));
    ASSERT_TRUE(reader.Read());
    EXPECT_EQ(reader.node(), XmlReader::Node::kText);
    EXPECT_EQ(reader.value(), "a < b \u00e4 <c>");
    ASSERT_TRUE(reader.ReadToFollowing("empty"));
    // An element closed in its own tag still gives an end node, so callers can treat it like one
    // with a separate end tag.
    ASSERT_TRUE(reader.Read());
    EXPECT_EQ(reader.node(), XmlReader::Node::kEndElement);
    EXPECT_EQ(reader.name(), "empty");
    // The search only runs forward, so the earlier "name" isn't found again. It uses up the rest
    // of the document, and a further Read returns false and doesn't throw.
    EXPECT_FALSE(reader.ReadToFollowing("name"));
    EXPECT_FALSE(reader.Read());
}

TEST(Xml, GivesEverythingBeforeABreak)
{
    std::string text = "<root>";
    for (int i = 0; i < 1000; ++i)
        text += "<sheep>" + std::to_string(i) + "</sheep>\r\n";
    // Each ending breaks the document in another way: root never closed, text cut off, wrong end
    // tag, invalid UTF-8, unknown entity. The 1000 records before it must come out all the same.
    for (const char* end : { "", "<sheep>12", "<sheep>12</shep></root>", "<sheep>\xff</sheep></root>", "<sheep>&unknown;</sheep></root>" })
    {
        XmlReader reader(ToBytes(text + end));
        int count = 0;
        std::string last;
        try
        {
            while (reader.Read())
            {
                count += reader.node() == XmlReader::Node::kEndElement;
                // Skips the line breaks between the records. They are written as \r\n but arrive
                // as \n, as XML demands.
                last = reader.node() == XmlReader::Node::kText && reader.value() != "\n" ? reader.value() : last;
            }
            ADD_FAILURE() << end;
        }
        catch (const XmlError&)
        {
        }
        EXPECT_EQ(count, 1000) << end;
        EXPECT_EQ(last, "999") << end;          // never a text that was cut off
        // The error stays: reading on after it must not look like a normal end.
        EXPECT_THROW(reader.Read(), XmlError);
    }
}

TEST(Xml, RefusesDocumentTypes)
{
    XmlReader reader(ToBytes("<!DOCTYPE r [<!ENTITY e SYSTEM \"file:///etc/passwd\">]><r>&e;</r>"));
    EXPECT_THROW(while (reader.Read()) {}, XmlError);
    XmlReader nothing({});
    EXPECT_THROW(nothing.Read(), XmlError);
}

TEST(Xml, ReadsFlatRecords)
{
    using Fields = std::vector<std::pair<std::string, std::string>>;
    // Only text directly inside a field counts: <d> is dropped with its content, while the blanks
    // around x are kept. An empty element gives an empty text.
    EXPECT_EQ(ReadXmlRecord(ToBytes("<ConfigData>\n <a>1</a> <b/><c> x <d>no</d></c> </ConfigData>"), "ConfigData"), (Fields{ { "a", "1" }, { "b", "" }, { "c", " x " } }));
    EXPECT_THROW(ReadXmlRecord(ToBytes("<html><a>1</a></html>"), "ConfigData"), XmlError);
    EXPECT_THROW(ReadXmlRecord(ToBytes("<ConfigData><a>1</a>"), "ConfigData"), XmlError);
}

TEST(Xml, EscapedTextsComeBack)
{
    // The control character is dropped, since XML 1.0 can't hold it even when escaped. The byte
    // that isn't UTF-8 becomes U+FFFD.
    EXPECT_EQ(XmlEscape("<a & b>\x01\xff\n"), "&lt;a &amp; b&gt;\ufffd\n");
    // "]]>" may not stand in plain XML text, so this also needs the '>' to be escaped.
    XmlReader reader(ToBytes("<t>" + XmlEscape("<a & b>]]>\x1b\n") + "</t>"));
    reader.Read();
    reader.Read();
    EXPECT_EQ(reader.value(), "<a & b>]]>\n");
}
