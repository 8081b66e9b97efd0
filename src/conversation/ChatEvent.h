// How somebody speaks: in a bubble, and with a moving mouth. It also greets the player who comes
// near, and complains when it is hurt. Its own lines are keys of texts, others come translated.
//   chat.Chat(Localize::FindChat("おなかすいた。"));
#pragma once

#include "actions/DamageVisualization.h"
#include "conversation/Speech.h"

class CharacterStatus;
class ShopEnterTrigger;

class ChatEvent : public ComponentOf<ChatEvent> {
public:
    using Lines = std::vector<std::string>;

    std::string str_Aisatu;   // the greeting; a cry of pain and scripted talks replace it
    std::string str_AisatuBU; // as the scene gave it
    std::string str_SitNearTalk, str_Thankyou;
    std::string str_HatePlayer = "滚开!";
    Lines str_Damage = {"奥格!", "哎哟!!", "不!!", "住手!", "发生了什么!?"};
    Lines str_DamageHot = {"ほあちゃっ！", "あちゃっあちゃっ！！", "ふひっ、燃えてるぅ！"};
    Lines str_Die = {"啊哈哈哈!"};
    Lines str_Info;        // news for sale
    std::string Manner;    // of speaking: words of data/manners.tsv, or "polite"
    std::string TalkOther; // its service in the talk menu; a key of words
    bool isIsya = false;   // whose service is healing

    // Whom it speaks to by itself.
    bool ComeNearTalk = true;                              // whoever comes near
    bool Like1OverAisatu = false;                          // only those it likes
    bool ForCatAtSchool = false, ForChildAtSchool = false; // wonders about them
    bool ShopMember = false, SitNearTalk = false;          // whoever sits down in its shop
    bool AllowAddOrder = false;                            // again after an order
    Ref<ShopEnterTrigger> ShopEnterINPoint; // a visit lasts until the player leaves it

    // The player's visit.
    bool isSaw = false, isCharacterSitSaw = false, isOrdered = false;
    bool isDied = false, isHeard = false; // the player is within earshot
    float AisatuWait = 0;                 // seconds since the last greeting; 0: ready for one

    // Of the bubble.
    float ChatOffsetY = 0.22f, distance = 4;
    Ref<Object> ChatTrm; // what it hangs over; none: the head

    // By itself: once its last words have been read. -1: its own distance, and five seconds. An
    // animal cries instead.
    void Chat(const std::string& words, float cdistance = -1, float ctime = -1, float cyadd = 0);
    // To what the player has just done: at once, and instead of what was to follow the last answer.
    void Answer(const std::string& words, float cdistance = -1, float ctime = -1,
                bool MouthTalk = true);
    void AddToAnswer(const std::string& words);
    // What the player has typed for a picture. It stays until it is taken back, or until they say
    // something after the player has left the studio.
    void SayTyped(const std::string& words, float cdistance);
    void TakeBack() { speech_.End(); }
    // What need not be said. False: it isn't, as it is no time for that.
    bool Remark(const std::string& words, float cdistance = -1, float ctime = -1, float cyadd = 0);
    // Nor is it if somebody else near by has just said the same.
    bool ChatIfNew(const std::string& words, float cdistance = -1, float ctime = -1,
                   float cyadd = 0);
    void Reply(const std::string& words, float cdistance, float ctime); // to such words
    // Is up, and has said nothing for a moment, nor do others fill the air.
    bool HasTimeToChat() const;
    bool IsSpeaking() const { return speech_.IsOn() || speech_.HasMore(); }
    void SayNext();                   // what waits for its turn
    void Aisatu(const Collider& col); // who comes near
    // With what the player has to hear: until they have, whether as a greeting or before.
    void GreetOnce(const std::string& words);
    bool HasUsualGreeting() const { return str_Aisatu == str_AisatuBU; }
    void PlayerLeft();
    void LookAtPlayer(bool bl);
    void LookAt(Object* head, float seconds); // then ahead again
    void LookAround();                        // the player, at whoever is nearest, if it likes to
    void OnSitNear();
    void OnDamage(Object* Attacker, float amount, DamageVisualization::DamageType dtype);
    void OnDie(Object* attacker);
    void Reset();           // as before the player came
    void ResetAisatu();     // the greeting alone
    void CalmDown();        // nor cries for help once it is safe
    bool IsServing() const; // in its shop: not on the way home, nor out with the player
    bool HasGuest() const;  // the player is in its shop

    // Small talk: openers (0) with their replies (1), and what people say to themselves.
    static std::string GetChatZatudan(int syurui, int num);
    static int GetChatZatudanMax();
    static std::string GetChatHitorigoto(int syurui);
    static int GetChatHitorigotoMax();

    static const std::vector<NamedCall> kCalls;
    void Created() override;
    void Frame() override;

private:
    void Speak(const Speech::Line& line);
    void Show(const Speech::Line& line);
    void MinutesPass() { speech_ = {}; }
    void Revive() { isDied = false; }
    void Face(Object* head);
    void LookAhead() { Face(nullptr); }
    void KeepLooking();
    void Greet(const Object& comer);
    void Hail(const std::string& words, float heard, float seconds);
    bool IsOnceHeard() const;
    float ReachOfGreeting() const;
    std::string WonderAt(const Object& comer) const;
    void WatchSeat();

    Ref<CharacterStatus> m_CharacterStatus;
    Speech speech_;
    std::string once_; // its greeting for one time
};
