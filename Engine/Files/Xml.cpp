/*
 * Reads XML node by node on top of libxml2's push parser, and escapes text for writing. Read feeds
 * the parser small pieces until a whole node waits; the parser's calls put nodes into a queue, and
 * Read moves the first one to the current place, where the accessors look. An error is kept until
 * the nodes before it are used up, and only then thrown. ReadXmlRecord builds on this to turn a
 * flat document into pairs of name and text.
 */
#include "Engine/Files/Xml.h"

#include "Engine/Core/Numbers.h"

#include <algorithm>
#include <deque>
#include <libxml/parser.h>

using Attributes = std::vector<std::pair<std::string, std::string>>;

static std::string ToString(const xmlChar* text)
{
    return text ? reinterpret_cast<const char*>(text) : "";
}

struct XmlReader::State
{
    struct Entry
    {
        Node node = Node::kNone;
        std::string name;
        std::string value;
        Attributes attributes;
    };

    Bytes bytes;
    // Where the next piece begins in the bytes.
    size_t at = 0;
    bool finished = false;
    // Once set, nothing more is fed.
    std::string error;
    // The parser is fed piece by piece and its nodes wait here, so that a break in the text
    // costs none of the nodes before it.
    std::deque<Entry> waiting;
    Entry current;
    xmlParserCtxtPtr parser = nullptr;

    explicit State(Bytes source);
    ~State() { xmlFreeParserCtxt(parser); }
    // The parser holds this object's address, and a copy would free the same parser a second time.
    State(const State&) = delete;
    State& operator=(const State&) = delete;

    static State& Of(void* state) { return *static_cast<State*>(state); }       // as the parser's calls get it
    // A lone text at the queue's end is held back, as the next piece may continue it.
    void Feed();
    // A text arrives in parts: it is whole only when something else has followed.
    bool HasWholeNode() const { return waiting.size() > 1 || (waiting.size() == 1 && waiting[0].node != Node::kText); }

    const std::string* FindAttribute(const std::string& name) const
    {
        for (const auto& [key, value] : current.attributes)
            if (key == name)
                return &value;
        return nullptr;
    }
};

XmlReader::State::State(Bytes source) : bytes(std::move(source))
{
    xmlSAXHandler calls{};
    calls.startElement = [](void* state, const xmlChar* name, const xmlChar** attributes)
    {
        Entry entry{ Node::kElement, ToString(name), {}, {} };
        // Names and values alternate and end with a null; without attributes the pointer itself is
        // null.
        for (; attributes && attributes[0]; attributes += 2)
            entry.attributes.emplace_back(ToString(attributes[0]), ToString(attributes[1]));
        Of(state).waiting.push_back(std::move(entry));
    };
    calls.endElement = [](void* state, const xmlChar* name) { Of(state).waiting.push_back({ Node::kEndElement, ToString(name), {}, {} }); };
    // Plain text and CDATA join the text before them, so a<![CDATA[b]]>c is one node "abc".
    calls.characters = calls.cdataBlock = [](void* state, const xmlChar* text, int length)
    {
        auto& waiting = Of(state).waiting;
        if (waiting.empty() || waiting.back().node != Node::kText)
            waiting.push_back({ Node::kText, {}, {}, {} });
        waiting.back().value.append(reinterpret_cast<const char*>(text), static_cast<size_t>(length));
    };
    calls.comment = [](void* state, const xmlChar* text) { Of(state).waiting.push_back({ Node::kOther, {}, ToString(text), {} }); };
    calls.processingInstruction = [](void* state, const xmlChar* name, const xmlChar* text)
    { Of(state).waiting.push_back({ Node::kOther, ToString(name), ToString(text), {} }); };
    calls.internalSubset = [](void* state, const xmlChar*, const xmlChar*, const xmlChar*)
    {
        // Set before the parser stops, so that Feed returns with this reason instead of looking
        // for the parser's own.
        Of(state).error = "document types are refused";
        xmlStopParser(Of(state).parser);
    };
    parser = xmlCreatePushParserCtxt(&calls, this, nullptr, 0, nullptr);
    // The destructor doesn't run after a throw here, but there is no parser to free either.
    if (!parser)
        throw std::bad_alloc();
    xmlCtxtUseOptions(parser, XML_PARSE_NONET | XML_PARSE_NOENT);
}

void XmlReader::State::Feed()
{
    static constexpr size_t kPiece = 4096;
    const size_t size = std::min(kPiece, bytes.size() - at);
    // An empty piece tells the parser that the text has ended: 5000 bytes go in as 4096, 904 and
    // 0. Only this last call reveals elements left open.
    finished = size == 0;
    xmlParseChunk(parser, reinterpret_cast<const char*>(bytes.data() + at), static_cast<int>(size), finished);
    at += size;
    if (!error.empty() || parser->wellFormed)
        return;
    const xmlError* problem = xmlCtxtGetLastError(parser);
    error = problem && problem->message ? "line " + std::to_string(problem->line) + ": " + Text::Trim(problem->message) : "broken text";
    if (!waiting.empty() && waiting.back().node == Node::kText)
        waiting.pop_back();                     // perhaps cut off: half a number would pass for a whole one
}

XmlReader::XmlReader(Bytes bytes) : mState(std::make_unique<State>(std::move(bytes))) {}

XmlReader::~XmlReader() = default;

bool XmlReader::Read()
{
    State& s = *mState;
    // Stops at the end or an error too, so a last text that nothing follows is still delivered
    // below.
    while (!s.HasWholeNode() && !s.finished && s.error.empty())
        s.Feed();
    if (!s.waiting.empty())
    {
        s.current = std::move(s.waiting.front());
        s.waiting.pop_front();
        return true;
    }
    s.current = {};
    // The error stays, so every further Read throws again.
    if (!s.error.empty())
        throw XmlError("XML: " + s.error);
    return false;
}

bool XmlReader::ReadToFollowing(const std::string& name)
{
    // Moves on before it compares, so a repeated call finds the next element of that name instead
    // of the same one.
    while (Read())
        if (node() == Node::kElement && this->name() == name)
            return true;
    return false;
}

XmlReader::Node XmlReader::node() const
{
    return mState->current.node;
}

const std::string& XmlReader::name() const
{
    return mState->current.name;
}

const std::string& XmlReader::value() const
{
    return mState->current.value;
}

std::string XmlReader::Attribute(const std::string& name) const
{
    const std::string* value = mState->FindAttribute(name);
    // A missing attribute looks like an empty one here; HasAttribute tells them apart.
    return value ? *value : "";
}

bool XmlReader::HasAttribute(const std::string& name) const
{
    return mState->FindAttribute(name) != nullptr;
}

std::vector<std::pair<std::string, std::string>> ReadXmlRecord(Bytes bytes, const std::string& root)
{
    std::vector<std::pair<std::string, std::string>> fields;
    XmlReader reader(std::move(bytes));
    // The depth counts the elements open before the node: the root starts at 0, its fields at 1,
    // and their text stands at 2. So <r><a>1</a><b/></r> gives a with "1" and b with an empty
    // text. Text deeper down is skipped, and repeated names stay separate pairs in their order.
    for (int depth = 0; reader.Read();)
    {
        const bool starts = reader.node() == XmlReader::Node::kElement;
        if (starts && depth == 0 && reader.name() != root)
            throw XmlError("XML: the root is '" + reader.name() + "' instead of '" + root + "'");
        if (starts && depth == 1)
            fields.emplace_back(reader.name(), "");
        if (reader.node() == XmlReader::Node::kText && depth == 2)
            fields.back().second += reader.value();
        // Changed only after the tests above, which need the depth outside a starting element.
        depth += starts ? 1 : reader.node() == XmlReader::Node::kEndElement ? -1 : 0;
    }
    return fields;
}

std::string XmlEscape(std::string_view text)
{
    // Most text needs no change and skips the conversion. A tab or a byte of a longer UTF-8
    // character fails this test, but only takes the slower way.
    const auto isPlain = [](char c) { return ((c >= 0x20 && c < 0x7f) || c == '\n') && c != '&' && c != '<' && c != '>'; };
    if (std::all_of(text.begin(), text.end(), isPlain))
        return std::string(text);
    std::u32string result;
    for (const char32_t c : Text::FromUtf8(text))
    {
        // XML 1.0 can't hold the other control characters, nor these two codes, even escaped, so
        // they are left out. Quotes stay as they are: the result is meant for an element's text.
        const bool carried = c >= 0x20 ? c != 0xfffe && c != 0xffff : c == '\t' || c == '\n' || c == '\r';
        if (c == '&' || c == '<' || c == '>')
            result += c == '&' ? U"&amp;" : c == '<' ? U"&lt;" : U"&gt;";
        else if (c == '\r')
            result += U"&#13;";                 // readers take a bare one for a line's end
        else if (carried)
            result += c;
    }
    return Text::ToUtf8(result);
}
