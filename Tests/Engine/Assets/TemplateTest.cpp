// Templates: what starts from another, references, tables, and what is said about mistakes.

#include "Engine/Core/ComponentClass.h"
#include "Tests/Engine/Assets/TestAssets.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
NAMED_ENUM(Mood, kCalm = 1, kWild = 2);
const EnumNames<Mood> moods(MoodMembers);

// A record is a value inside a component and not a component itself. A template can change one of
// its fields and inherit the others.
struct Wheel
{
    float radius = 1;
    int spokes = 8;
    Ref<SceneObject> axle;
};
const RecordClass<Wheel> wheel = RecordClass<Wheel>("Wheel").Field("radius", &Wheel::radius).Field("spokes", &Wheel::spokes).Field("axle", &Wheel::axle);

// Neither a component nor registered. It is here to show that a reference can ask for an interface
// and find the component that implements it.
struct Rings
{
    virtual ~Rings() = default;
};

// Has a field of each kind that templates must handle: plain values, an enum, a list, a record,
// and references to an object, to a component and to an interface.
class Cart : public Component
{
public:
    float speed = 1;
    std::string label;
    Mood mood = Mood::kCalm;
    std::vector<int> loads;
    Wheel front;
    Ref<SceneObject> driver;
    Ref<Cart> trailer;
    Ref<Rings> bell;
    // Not registered as a field, so no template can set it. It counts the calls of FieldsSet.
    int fieldsSet = 0;

    void FieldsSet() override { ++fieldsSet; }
};
// Templates may write just "Cart", without the part before the dot, while problems name the class
// in full as Farm.Cart.
const ComponentClass<Cart> cart = ComponentClass<Cart>("Farm.Cart")
                                      .Field("speed", &Cart::speed)
                                      .Field("label", &Cart::label)
                                      .Field("mood", &Cart::mood)
                                      .Field("loads", &Cart::loads)
                                      .Field("front", &Cart::front)
                                      .Field("driver", &Cart::driver)
                                      .Field("trailer", &Cart::trailer)
                                      .Field("bell", &Cart::bell);

class Bell : public Behaviour, public Rings
{
public:
    // Stays 0 in a template, since only objects that live get Created().
    int created = 0;
    void Created() override { ++created; }
};
const ComponentClass<Bell> bell = ComponentClass<Bell>("Bell");

// Data and not a component, so naming it under "components" is a mistake, which one of the cases
// below relies on.
class Prices : public DataAsset
{
public:
    std::vector<int> prices;
    Ref<Cart> cart;
};
const AssetClass<Prices> prices = AssetClass<Prices>("Prices").Field("prices", &Prices::prices).Field("cart", &Prices::cart);
}

class TemplateTest : public AssetsTest
{
protected:
    // The template 'name' of a bundle "prefabs" with one file of templates.
    static SceneObject* Load(const std::string& templates, const std::string& name)
    {
        // The tests pass only the entries; the braces and the "templates" key around them are
        // added here.
        WriteBundle("prefabs/all.json", "{\"templates\": {" + templates + "}}");
        return Open("prefabs")->Load<SceneObject>(name);
    }
};

TEST_F(TemplateTest, StartsFromAnotherAndStatesWhatDiffers)
{
    // Barrow takes over base_cart without its first Bell and its Seat, then applies its own
    // values. Its two entries named Wheel meet the two inherited wheels in order, the first with
    // the left one and the second with the right one. Handle has no match and is added, which
    // makes three children.
    SceneObject* barrow = Load(R"(
        "base_cart": {"tag": "Ramp", "scale": 2, "position": [1, 2, 3],
            "components": {"Cart": {"speed": 3, "label": "cart", "loads": [1, 2, 3], "driver": "Seat", "front": {"radius": 0.5, "spokes": 6}},
                           "Bell": {}, "Bell 2": {"enabled": false}},
            "children": [{"name": "Seat"}, {"name": "Wheel", "tag": "left"}, {"name": "Wheel", "tag": "right"}]},
        "Barrow": {"from": "prefabs:base_cart", "remove": ["Bell", "Seat"], "position": [0, 1],
            "components": {"Cart": {"speed": 5, "loads": [4], "driver": null, "front": {"spokes": 0}, "mood": "kWild"}},
            "children": [{"name": "Wheel"}, {"name": "Wheel", "active": false}, {"name": "Handle"}]})",
        "Barrow");
    ASSERT_TRUE(barrow);
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre());

    EXPECT_EQ(barrow->name(), "Barrow");
    EXPECT_EQ(barrow->tag(), "Ramp");
    // A position is replaced as a whole: [0, 1] gives z = 0 and doesn't keep the 3 of base_cart.
    EXPECT_EQ(barrow->transform()->localPosition(), Vector3(0, 1, 0));
    EXPECT_EQ(barrow->transform()->localScale(), Vector3(2, 2, 2));

    const Cart* cart = barrow->Get<Cart>();
    EXPECT_EQ(cart->speed, 5);
    EXPECT_EQ(cart->label, "cart");
    EXPECT_EQ(cart->mood, Mood::kWild);
    // Lists are replaced too, neither joined nor merged: [4] takes the place of [1, 2, 3].
    EXPECT_THAT(cart->loads, ElementsAre(4));
    // A record is merged field by field. The radius comes from base_cart, and the stated 0 for the
    // spokes counts as a value, not as missing.
    EXPECT_EQ(cart->front.radius, 0.5f);
    EXPECT_EQ(cart->front.spokes, 0);
    // An explicit null clears an inherited reference.
    EXPECT_FALSE(cart->driver);
    // Called once, after the values of both templates are in, and not once for each of them.
    EXPECT_EQ(cart->fieldsSet, 1);
    ASSERT_EQ(barrow->GetAll<Bell>().size(), 1u);
    // Being disabled proves that the Bell that stayed is the one written as "Bell 2".
    EXPECT_FALSE(barrow->Get<Bell>()->enabled());

    ASSERT_EQ(barrow->childCount(), 3);
    EXPECT_EQ(barrow->Child(0)->tag(), "left");
    EXPECT_EQ(barrow->Child(1)->tag(), "right");
    EXPECT_FALSE(barrow->Child(1)->active());
    EXPECT_EQ(barrow->Child(2)->name(), "Handle");
}

TEST_F(TemplateTest, CopiesLiveAndPointIntoThemselves)
{
    // Paths start at the object that holds the component: "." is itself, "Last/Wagon" goes down,
    // and "../.." goes up from Wagon over Last to Train. "#Bell 2" picks the second Bell there,
    // and "prefabs:" leads to another template. Train and Spare refer to each other, which loading
    // must survive.
    SceneObject* source = Load(R"(
        "Train": {"components": {"Cart": {"driver": ".", "trailer": "Last/Wagon", "bell": "Last/Wagon#Bell 2", "front": {"axle": "Last"}}},
            "children": [{"name": "Last", "children": [
                {"name": "Wagon", "components": {"Cart": {"driver": "../..", "trailer": "prefabs:Spare"}, "Bell": {}, "Bell 2": {}}}]}]},
        "Spare": {"components": {"Cart": {"trailer": "prefabs:Train"}}})",
        "Train");
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre());
    EXPECT_TRUE(source->isTemplate());
    // A template is complete but doesn't live: its components aren't created, and a search of the
    // scenes doesn't find them.
    EXPECT_EQ(source->Find("Last/Wagon")->Get<Bell>()->created, 0);
    EXPECT_FALSE(Scenes::First<Cart>());

    SceneObject* train = Copy(source);
    SceneObject* wagon = train->Find("Last/Wagon");
    // References within the template are turned to the matching parts of the copy. If they still
    // led to the source, a copied train would act on the template.
    EXPECT_EQ(train->Get<Cart>()->driver, train);
    EXPECT_EQ(train->Get<Cart>()->trailer, wagon->Get<Cart>());
    EXPECT_EQ(train->Get<Cart>()->bell, wagon->GetAll<Bell>()[1]);
    EXPECT_EQ(train->Get<Cart>()->front.axle, wagon->parent());
    EXPECT_EQ(wagon->Get<Cart>()->driver, train);
    EXPECT_EQ(wagon->Get<Bell>()->created, 1);
    // Another template stays one, also when both name each other.
    EXPECT_TRUE(wagon->Get<Cart>()->trailer->object()->isTemplate());
    // Spare is shared and not copied, so its trailer still leads to the Train template and not to
    // the new train.
    EXPECT_EQ(wagon->Get<Cart>()->trailer->trailer, source->Get<Cart>());
}

TEST_F(TemplateTest, AFamilyIsATable)
{
    WriteBundle("prefabs/base.json", R"({"templates": {"base_hat": {"components": {"Cart": {"speed": 7}}, "children": [{"name": "Peak"}]}}})");
    // A row lists its values in the order of the columns. A column can name a field of a
    // component, a value of a child, or a field of a child's component. A null leaves the
    // inherited value alone, and a row written as an object, like Crown, is a record of its own
    // that ignores the columns.
    WriteBundle("prefabs/hats.json", R"({"family": {"from": "prefabs:base_hat",
        "columns": ["Farm.Cart.label", "Peak/position", "Peak/Cart.speed"],
        "rows": {"Beret": ["soft", [0, 2, 0], 3], "Cap": ["flat", null, 4], "Crown": {"tag": "gold"}}}})");
    Bundle* prefabs = Open("prefabs");
    // Those that are only there to start from aren't listed.
    EXPECT_THAT(prefabs->Names(ClassInfo::Of<SceneObject>()), ElementsAre("Beret", "Cap", "Crown"));

    const SceneObject* beret = prefabs->Load<SceneObject>("Beret");
    EXPECT_EQ(beret->GetAll<Cart>()[1]->label, "soft");
    EXPECT_EQ(beret->Find("Peak")->transform()->localPosition(), Vector3(0, 2, 0));
    // Peak has no Cart in base_hat; the column adds one.
    EXPECT_EQ(beret->Find("Peak")->Get<Cart>()->speed, 3);
    EXPECT_EQ(prefabs->Load<SceneObject>("Cap")->Find("Peak")->transform()->localPosition(), Vector3());
    EXPECT_EQ(prefabs->Load<SceneObject>("Crown")->tag(), "gold");
    // Crown states only a tag, so the speed of 7 comes from base_hat.
    EXPECT_EQ(prefabs->Load<SceneObject>("Crown")->Get<Cart>()->speed, 7);
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre());
}

TEST_F(TemplateTest, MistakesNameTheirPlaceAndTheRestStillLoads)
{
    struct
    {
        // The faulty part of a template, without the braces around it.
        const char* record;
        // The place of the mistake as a path from the top of the template, then what is wrong.
        // Places in lists count from 0, so the 2.5 in [1, 2.5] is loads[1].
        const char* problem;
    } cases[] = {
        { R"("components": {"Carp": {}})", "components.Carp: there is no component class 'Carp'" },
        { R"("components": {"Prices": {}})", "components.Prices: there is no component class 'Prices'" },
        { R"("components": {"Cart": {"sped": 1}})", "components.Cart.sped: Farm.Cart has no such field" },
        { R"("components": {"Cart": {"speed": "fast"}})", "components.Cart.speed: a number is expected" },
        { R"("components": {"Cart": {"loads": [1, 2.5]}})", "components.Cart.loads[1]: a whole number is expected" },
        { R"("components": {"Cart": {"mood": "kMild"}})", "components.Cart.mood: 'kMild' is not one of" },
        { R"("components": {"Cart": {"front": {"rim": 1}}})", "components.Cart.front.rim: Wheel has no such field" },
        { R"("components": {"Cart": {"driver": "Seat"}})", "components.Cart.driver: there is no object 'Seat'" },
        { R"("components": {"Cart": {"bell": "."}})", "components.Cart.bell: there is no" },
        { R"("components": {"Cart": {"trailer": "prefabs:Plane"}})", "components.Cart.trailer: there is no Farm.Cart 'Plane' in 'prefabs'" },
        { R"("components": {"Cart": {"trailer": "toys:Plane"}})", "components.Cart.trailer: the bundle 'toys' is not loaded" },
        { R"("children": [{"name": "A"}, {"tag": "B"}])", "children[1]: a child needs a name" },
        { R"("children": [{"name": "A", "colour": 1}])", "children[0].colour: an object has no such value" },
        { R"("layer": "Nowhere")", "layer: there is no layer 'Nowhere'" },
        { R"("remove": ["Seat"])", "remove[0]: there is no component or child 'Seat'" },
        { R"("from": "prefabs:Plane")", "from: there is no template 'prefabs:Plane'" },
        { R"("from": "prefabs:Wrong")", "'Wrong' contains itself" },
        { R"("children": [{"name": "Again", "from": "prefabs:Wrong"}])", "'Wrong' contains itself" },
    };
    for (const auto& [record, problem] : cases)
    {
        // The tag comes after the faulty part. Finding it set shows that reading went on past the
        // mistake.
        WriteBundle("prefabs/Wrong.json", std::string("{") + record + R"(, "tag": "read"})");
        Bundle* prefabs = Open("prefabs");
        const SceneObject* object = prefabs->Load<SceneObject>("Wrong");
        ASSERT_TRUE(object) << record;
        EXPECT_EQ(object->tag(), "read") << record;
        // Exactly one problem per record, so a mistake must not cause others. Entries that begin
        // with a quote state no place, and for them only the file is compared.
        EXPECT_THAT(Assets::TakeProblems(), ElementsAre(HasSubstr(std::string("prefabs/Wrong.json: ") + (problem[0] == '\'' ? "" : problem)))) << record;
        // The next round writes the same file again. Without unloading, the bundle and its old
        // objects would still be there.
        prefabs->Unload(true);
    }
}

TEST_F(TemplateTest, ABrokenFileIsReportedAndTheOthersStay)
{
    // The line break puts the mistake on the second line, which is the 2 expected after the file's
    // name.
    WriteBundle("prefabs/broken.json", "{\n\"tag\": }");
    // An empty object is a valid template, named after its file.
    WriteBundle("prefabs/Good.json", "{}");
    Bundle* prefabs = Open("prefabs");
    EXPECT_THAT(prefabs->Names(ClassInfo::Of<SceneObject>()), ElementsAre("Good"));
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre(HasSubstr("prefabs/broken.json:2")));
}

TEST_F(TemplateTest, DataAssetsReferToTemplatesButNotIntoScenes)
{
    WriteBundle("prefabs/Cart.json", R"({"components": {"Cart": {}}})");
    // "/Cart" with a slash in front is a path into the scene. Data belongs to no scene, so this is
    // reported, but B still loads without its cart.
    WriteBundle("data/all.json", R"({"data": {"A": {"class": "Prices", "prices": [3, 4], "cart": "prefabs:Cart"}, "B": {"class": "Prices", "cart": "/Cart"}}})");
    Open("prefabs");
    Bundle* data = Open("data");
    EXPECT_THAT(data->Load<Prices>("A")->prices, ElementsAre(3, 4));
    EXPECT_TRUE(data->Load<Prices>("A")->cart);
    // Loading twice gives the same asset, not a second copy.
    EXPECT_EQ(data->Load<Prices>("A"), data->Load<Prices>("A"));
    EXPECT_EQ(data->LoadAll<Prices>().size(), 2u);
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre(HasSubstr("data/all.json: data.B.cart: ")));
}

TEST_F(TemplateTest, DataThatHasEndedIsReadAgain)
{
    WriteBundle("data/Prices.json", R"({"class": "Prices", "prices": [1, 2, 3]})");
    Bundle* data = Open("data");
    // The second round is the point: the asset of the first was destroyed, so Load must read it
    // anew instead of returning the one that has ended.
    for (int i = 0; i < 2; ++i)
    {
        auto* asset = data->Load<Prices>("Prices");
        ASSERT_TRUE(asset);
        EXPECT_THAT(asset->prices, ElementsAre(1, 2, 3));
        EXPECT_EQ(data->Load<Prices>("Prices"), asset);
        DestroyNow(asset);
    }
}
