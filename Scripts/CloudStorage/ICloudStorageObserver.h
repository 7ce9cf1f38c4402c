// ICloudStorageObserver.h
// Hears how the cloud answers: the dialog that compares the two games.
#pragma once

class ICloudStorageObserver
{
public:
    virtual ~ICloudStorageObserver() = default;
    virtual void OnCloudStorageSuccess() = 0;
    virtual void OnCloudStorageFailure() = 0;
};
