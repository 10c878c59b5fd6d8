namespace Wemble.Meta;

/// <summary>All greetings. Requests are stored by name, so the numbers may change.</summary>
public enum PopupName
{
    Welcomeback = 10, DailyReward = 20, TaskManagerPopup = 30, Heart = 40, Tournament = 50, StartTournament = 60, PiggyBankNew = 70,
    PiggyBankFull = 80, RateUs = 90, RocketTournamentPreRequirment = 100, RocketTournamentLeaderboard = 110, SpecialOffer = 120,
    SunflowerInfo = 130, HotStreakInfo = 140, BeginnersLuckIntroduction = 150, EndlessTreasurePopup = 160, SeasonPassIntroduction = 170,
    SubscriptionCardPopup = 180, DecorationEventSpecialOffer = 190, ClanIntroPopup = 200, InterstitialRemovalPopup = 210,
    MiniSeasonPassIntroPopup = 220, MiniSeasonPassClaimPopup = 230,
}
