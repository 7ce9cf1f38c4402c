// LocalFriends.h
// Players of this machine who send each other gifts and wishes, as files in one folder: data folders that name the same
// one ("host.friends.folder") belong to friends. Who accepts a wish sends a gift of the same content back.
#pragma once

#include "Engine/Files/Files.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

class LocalFriends
{
public:
    enum Kind
    {
        kGift = 0,
        kWish = 1,
    };
    struct Letter
    {
        std::string id;
        std::string sender;
        int kind = kGift;
        Bytes content;
        std::map<std::string, bool> recipients;         // who has used it up
    };

    static void Enter(const std::string& player);       // the others may write to him from now on
    static bool Send(const std::string& sender, int kind, const Bytes& content);        // to all others; false: there are none
    static std::vector<Letter> ReadAll(const std::string& player);                      // from and to him, the oldest one first
    static std::vector<Letter> ReadNew(const std::string& player, std::set<std::string>& read);         // the files that aren't among those
    static bool Accept(const std::string& player, const std::string& letter);
    static bool Dismiss(const std::string& player, const std::string& letter);

private:
    static std::vector<std::string> Others(const std::string& player);
    static std::optional<Letter> Read(const std::string& path);
    static bool Write(const Letter& letter);
    static bool UseUp(const std::string& player, const std::string& letter, bool accepts);
};
