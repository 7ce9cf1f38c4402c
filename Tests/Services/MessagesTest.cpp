// How answers of the phone reach the game. Both frameworks keep the same rules.

#include "CoreFramework/InteropUtil.h"
#include "CoreFramework/LambdaReceiver.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Log.h"
#include "Host/NativeLibrary.h"
#include "Tests/Services/Listener.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <thread>

using namespace kzinternal;

// Runs every test below once for each framework. The log is kept quiet but still recorded, so that
// a test can compare the lines. Members are reached through this-> because the base depends on the
// template's parameter.
template <class Framework> class MessagesTest : public testing::Test
{
protected:
    MessagesTest()
    {
        Logging::SetQuiet(true);
        mToken = Logging::OnLine().Add([this](const LogLine& line) { log.push_back(line.text); });
    }
    ~MessagesTest() override
    {
        // The function refers to this object, so it has to go before the object does.
        Logging::OnLine().Remove(mToken);
        Logging::SetQuiet(false);
    }

    Listener<Framework> listener;
    Lines log;

private:
    EventToken mToken;
};
using Frameworks = testing::Types<OlderFramework, NewerFramework>;
TYPED_TEST_SUITE(MessagesTest, Frameworks);

// A message is only queued when it's fired; ProcessMessages() hands it to its receiver. One call
// delivers what was waiting when it began, and what is fired meanwhile waits for the next.
TYPED_TEST(MessagesTest, ComeInOrderAndOnlyWhenAskedFor)
{
    using Handler = MessageHandler<TypeParam>;
    // Receivers are numbered in sequence. This one is removed before anything is sent, so its
    // messages are dropped, like those for number 0.
    Listener<TypeParam> gone;
    EXPECT_EQ(gone.id, this->listener.id + 1);
    Handler::UnregisterMessageReceiver(gone.id);
    // Number 1 sends a message while messages are being processed, and number 2 fails. The failure
    // is logged with receiver and number, and number 3 still arrives.
    this->listener.onMessage = [&](int number) {
        if (number == 1)
            Handler::FireNativeCallback(this->listener.id, 10, "Later");
        if (number == 2)
            throw std::runtime_error("no");
    };
    for (const int receiver : { this->listener.id, 0, gone.id })
        for (const int number : { 1, 2, 3 })
            Handler::FireNativeCallback(receiver, number, "M", { "a", "" }, { 1, 2, 3 });
    EXPECT_EQ(this->listener.Take(), Lines());

    Handler::ProcessMessages();
    // The second argument is empty but kept, hence the blank after the comma.
    EXPECT_EQ(this->listener.Take(), (Lines{ "1 M: a,  (3 bytes)", "2 M: a,  (3 bytes)", "3 M: a,  (3 bytes)" }));
    EXPECT_EQ(this->log, Lines{ Format("Failed to process message ({0}/2): no", this->listener.id) });
    Handler::ProcessMessages();
    EXPECT_EQ(this->listener.Take(), Lines{ "10 Later: " });
    Handler::ProcessMessages();
    EXPECT_EQ(this->listener.Take(), Lines());
    EXPECT_EQ(gone.Take(), Lines());
}

// Four threads send 2000 messages each while this one is already processing. No message may be
// lost, and each sender's must stay in order; how the senders mix is left open.
TYPED_TEST(MessagesTest, ComeFromAnyThread)
{
    using Handler = MessageHandler<TypeParam>;
    constexpr int kThreads = 4;
    constexpr int kMessages = 2000;
    std::vector<std::thread> threads;
    for (int sender = 0; sender < kThreads; ++sender)
        threads.emplace_back([&, sender] {
            // This text ends with its thread, perhaps before the message is processed, so the
            // queue needs a copy of its own.
            const std::string module = std::to_string(sender);
            for (int i = 0; i < kMessages; ++i)
                Handler::NativeMessageReceivedCallback(this->listener.id, i, module.data(), 1, "x", 2, 1, nullptr, 0);
        });
    int next[kThreads] = {};
    int heard = 0;
    while (heard < kThreads * kMessages)
    {
        Handler::ProcessMessages();
        for (const std::string& line : this->listener.Take())
        {
            int number = 0;
            int sender = 0;
            // A line such as "17 2: x" is message 17 of sender 2.
            ASSERT_EQ(std::sscanf(line.c_str(), "%d %d: x", &number, &sender), 2) << line;
            ASSERT_EQ(number, next[sender]++);              // each sender's in its order
            ++heard;
        }
    }
    for (std::thread& thread : threads)
        thread.join();
}

TYPED_TEST(MessagesTest, ComeInTheLibrarysForm)
{
    using Handler = MessageHandler<TypeParam>;
    // The block holds the texts one after another, each ended by a zero, and count says how many
    // are announced. A text without its zero is missing and shows as "-", texts beyond the count
    // are ignored, and an empty block gives no arguments whatever the count.
    struct
    {
        std::string module;
        std::string block;
        int count;
        std::string data;
        const char* heard;
    } cases[] = {
        { "M", std::string("a\0bc\0", 5), 2, "", "7 M: a, bc" },
        { "M", std::string("a\0bc", 4), 2, "xyz", "7 M: a, - (3 bytes)" },          // the last text doesn't end
        { "", std::string("a\0b\0c\0", 6), 2, "", "7 : a, b" },                      // more than announced
        { "", std::string("\0", 1), 1, "", "7 : " },
        { "M", "", 3, "", "7 M: " },
        { "M", "a", 0, "", "7 M: " },
    };
    for (const auto& c : cases)
    {
        // Lengths are passed along because the block has zeros inside, where a plain C text would
        // end.
        Handler::NativeMessageReceivedCallback(this->listener.id, 7, c.module.data(), static_cast<int>(c.module.size()), c.block.data(),
            static_cast<int>(c.block.size()), c.count, reinterpret_cast<const uint8_t*>(c.data.data()), static_cast<int>(c.data.size()));
        Handler::ProcessMessages();
        EXPECT_EQ(this->listener.Take(), Lines{ c.heard });
    }

    // Long texts arrive whole. The first one is worth a line.
    const std::string longModule(TypeParam::kBufferSize + 1, 'm');
    // Each module name is one character longer than the buffer. The first makes it grow, with a
    // warning; the second fits, so there is just one line in the log.
    for (int i = 0; i < 2; ++i)
        Handler::NativeMessageReceivedCallback(this->listener.id, 7, longModule.data(), static_cast<int>(longModule.size()), nullptr, 0, 0, nullptr, 0);
    Handler::ProcessMessages();
    EXPECT_EQ(this->listener.Take(), Lines(2, "7 " + longModule + ": "));
    EXPECT_EQ(this->log, Lines{ "WARNING: Need to realloc native message buffer!" });
}

// A request gets a number, and the answer comes as a message with that number to the one shared
// receiver.
TYPED_TEST(MessagesTest, AnswersReachTheFunctionOfTheirRequest)
{
    using Handler = MessageHandler<TypeParam>;
    using Answers = AnswerReceiver<TypeParam>;
    Answers::Instance().Initialize();
    const int receiver = Answers::Instance().GetReceiverId();
    // Starting it again keeps the receiver's number, so requests under way still get their
    // answers.
    Answers::Instance().Initialize();
    EXPECT_EQ(Answers::Instance().GetReceiverId(), receiver);

    Lines calls;
    // Text(0) throws when there is no argument, which is how the first message below is made to
    // fail.
    const auto note = [&](const char* name) { return [&calls, name](const MessageArguments& arguments, const Bytes&) { calls.push_back(name + arguments.Text(0)); }; };
    const int once = Answers::CreateReceiver(note("once "), true);
    const int often = Answers::CreateReceiver(note("often "), false);
    const int removed = Answers::CreateReceiver(note("removed "), true);
    const int nobody = Answers::CreateReceiver(nullptr, true);
    Answers::RemoveReceiver(removed);
    EXPECT_EQ(often, once + 1);
    Handler::FireNativeCallback(receiver, once, "");            // it fails for want of an argument: another answer may come
    // With "1", both remaining functions are called. With "2", only the lasting one is, since
    // "once" went after its first success. A removed request, one without a function and the
    // number 0 are passed over.
    for (const char* text : { "1", "2" })
        for (const int number : { once, often, removed, nobody, 0 })
            Handler::FireNativeCallback(receiver, number, "", { text });
    Handler::ProcessMessages();
    EXPECT_EQ(calls, (Lines{ "once 1", "often 1", "often 2" }));
    // The lasting function refers to a local list and would otherwise stay registered after the
    // test.
    Answers::RemoveReceiver(often);
}

// The list and its texts are handed over with the call, so nothing is freed here. An empty entry
// becomes an empty text, and an empty list gives none, even with a count of 2.
TEST(MessageArguments, ListsOfTheLibraryAreCopiedAndFreed)
{
    char** texts = static_cast<char**>(std::malloc(2 * sizeof(char*)));
    texts[0] = NativeLibrary::NewText("a");
    texts[1] = nullptr;
    EXPECT_EQ(NativeMessageHandler::MarshalStringArray(texts, 2), (Lines{ "a", "" }));
    EXPECT_EQ(NativeMessageHandler::MarshalStringArray(nullptr, 2), Lines());
}

TEST(MessageArguments, RefuseWhatIsMissingOrNoNumber)
{
    const MessageArguments arguments = { "12", "1", "", "x", "99999999999" };
    EXPECT_EQ(arguments.Int(0), 12);
    EXPECT_TRUE(arguments.Flag(1));
    EXPECT_FALSE(arguments.Flag(0));
    EXPECT_EQ(arguments.Long(4), 99999999999);
    // -1 and 5 lie outside the list, 2 is empty and 3 is no number. 4 is too large for 32 bits,
    // though Long() reads it.
    for (const int index : { -1, 2, 3, 4, 5 })
        EXPECT_ANY_THROW(arguments.Int(index)) << index;
    EXPECT_ANY_THROW(arguments.Text(5));

    // Only "1" and "0" count as flags. The first character is enough to tell here: an empty text
    // has just its closing zero, and "true" begins with neither.
    for (const char* text : { "1", "0", "", "true" })
    {
        EXPECT_EQ(InteropUtil::StringToBool(text), *text == '1') << text;
        EXPECT_EQ(InteropUtil::StringIsInteropBool(text), *text == '1' || *text == '0') << text;
    }
}
