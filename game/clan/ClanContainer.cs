using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>Holds the teams' settings, and connects the teams with the server, the map and the inbox.</summary>
public sealed class ClanContainer
{
    public static ClanContainer Current => Run.Current.Get<ClanContainer>();

    public ClanConfig ClanConfig => field ??= LocalizationUtil.LoadConfigsBasedOnGameID<ClanConfig>("Clan/")[0];
    public bool IsActive => ClanConfig.clanActivationConfig.IsClanActive;
    public bool IsClanUnlocked => MainContainer.MetaInventory.LastLevel >= ClanConfig.teamConfig.UnlockedLevel;

    /// <summary>Whether the game has signed in at the teams' server, and the teams are switched on.</summary>
    public bool IsClanSetupDone { get; private set; }

    public ClanMainPopupManager ClanMainPopupManager { get; } = new();
    internal ClanDonationsInboxHandler DonationsInbox { get; } = new();
    internal ClanTeamsIntroductionInboxHandler IntroductionRow { get; } = new();
    internal LifeGiving LifeGiving { get; } = new();

    /// <summary>Called when the game has signed in at the server. That happens again if the player changes the account.</summary>
    public void InitializeClan()
    {
        IsClanSetupDone = IsActive;
        SendPlayersLevel();
        if (IsClanSetupDone && IsClanUnlocked) DonationsInbox.Fetch();
    }

    /// <summary>Sends the player's level to the server. If the request fails, <see cref="Open"/> sends the level again.</summary>
    public void SendPlayersLevel()
    {
        if (!IsClanSetupDone) return;
        Run.Current.Watch(ClanController.Current.Users.UpdateLevel(MainContainer.MetaInventory.LastLevel),
            "telling the team's server the level");
    }

    public void TryToShowClanIntroPopup()
    {
        if (ClanPrefs.ShowClanIntroPopupDone) MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.ClanIntroPopup));
        else if (IsClanSetupDone && IsClanUnlocked) MetaPopupWrapper.RequestToShowPopup(PopupName.ClanIntroPopup);
    }

    public void FetchInboxRows()
    {
        if (!IsClanSetupDone || !IsClanUnlocked) return;
        DonationsInbox.Fetch();
        Run.Current.Watch(IntroductionRow.CheckToRefresh(), "the teams' banner");
    }

    /// <summary>Opens the teams' dialog, or a message if there is no connection.</summary>
    public void Open()
    {
        if (!JwtUtility.IsConnected)
        {
            JwtUtility.OpenNoInternetPopupAndReInitializeJwt();
            return;
        }
        SendPlayersLevel();  // the server may still have an old level, if an earlier request has failed
        ClanMainPopupManager.TryToOpenClanPopup();
    }
}
