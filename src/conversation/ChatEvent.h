// How somebody speaks: in a bubble, and with a moving mouth. It also greets the player who comes
// near, and complains when it is hurt. Its own lines are keys of texts, others come translated.
//   chat.Chat(Localize::FindChat("おなかすいた。"));
#pragma once

#include "actions/DamageVisualization.h"
#include "core/EventSelect.h"

class CharacterStatus;

class ChatEvent : public ComponentOf<ChatEvent> {
public:
    using Lines = std::vector<std::string>;

    std::string str_Aisatu;   // the greeting; a cry of pain and scripted talks replace it
    std::string str_AisatuBU; // as the scene gave it
    std::string str_HatePlayer = "滚开!";
    Lines str_Damage = {"奥格!", "哎哟!!", "不!!", "住手!", "发生了什么!?"};
    Lines str_DamageHot = {"ほあちゃっ！", "あちゃっあちゃっ！！", "ふひっ、燃えてるぅ！"};
    Lines str_Die = {"啊哈哈哈!"};

    bool ComeNearTalk = true; // greets at all

    // The player's visit.
    bool isSaw = false, isCharacterSitSaw = false, isWaitSentaku = false, isOrdered = false;
    bool isDied = false;

    // Of the bubble.
    float ChatOffsetY = 0.22f, distance = 4;
    Ref<Object> ChatTrm; // what it hangs over; none: the head

    // -1: its own distance, and five seconds.
    void Chat(const std::string& str, float cdistance = -1, float ctime = -1, float cyadd = 0,
              bool MouthTalk = true);
    void OnDamage(Object* Attacker, float amount, DamageVisualization::DamageType dtype);
    void OnDie(Object* attacker);
    void Reset();       // as before the player came
    void ResetAisatu(); // the greeting alone

    void Created() override;

private:
    Ref<CharacterStatus> m_CharacterStatus;
};
