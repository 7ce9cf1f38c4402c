// TemplateBuilder.h
// Makes scene objects as they were planned, without running any hook: first all of them with their
// components, then the fields, so that references find what they name.
#pragma once

#include "Engine/Assets/DataReader.h"
#include "Engine/Assets/ObjectPlan.h"

class TemplateBuilder final : public DataReader
{
public:
    enum class Use { kTemplate, kScene };
    TemplateBuilder(std::vector<std::unique_ptr<ObjectPlan>> plans, Use use) : mPlans(std::move(plans)), mUse(use) {}

    std::vector<SceneObject*> MakeObjects();
    void ReadFields();

private:
    SceneObject* Make(ObjectPlan& plan);
    void ReadFields(ObjectPlan& plan);
    void ReadFields(ObjectPlan::Part& part);
    static void TellFieldsSet(ObjectPlan& plan);

    EngineObject* ResolveInTree(const std::string& path, const Wanted& wanted) override;
    ObjectPlan* Follow(const std::string& path) const;

    std::vector<std::unique_ptr<ObjectPlan>> mPlans;
    Use mUse;
    ObjectPlan* mCurrent = nullptr;             // whose fields are being read: paths begin there
};
