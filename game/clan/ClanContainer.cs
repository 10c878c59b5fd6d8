using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>The teams for the length of a run: their configuration, and what they do outside their dialogs.</summary>
public sealed class ClanContainer
{
    public static ClanContainer Current => Run.Current.Get<ClanContainer>();

    public ClanConfig ClanConfig => field ??= LocalizationUtil.LoadConfigsBasedOnGameID<ClanConfig>("Clan/")[0];
    public bool IsActive => ClanConfig.clanActivationConfig.IsClanActive;
    public bool IsClanUnlocked => MainContainer.MetaInventory.LastLevel >= ClanConfig.teamConfig.UnlockedLevel;

    /// <summary>Once the server has let the game in.</summary>
    public bool IsClanSetupDone { get; private set; }

    public ClanMainPopupManager ClanMainPopupManager { get; } = new();
    internal ClanDonationsInboxHandler DonationsInbox { get; } = new();
    internal ClanTeamsIntroductionInboxHandler TeamsBanner { get; } = new();
    internal LifeGiving LifeGiving { get; } = new();

    /// <summary>Also for another account than before: the rows are fetched anew.</summary>
    public void InitializeClan()
    {
        IsClanSetupDone = IsActive;
        UpdateLevel();
        if (IsClanSetupDone && IsClanUnlocked) DonationsInbox.Fetch();
    }

    /// <summary>One that fails is made good by the next.</summary>
    public void UpdateLevel()
    {
        if (IsClanSetupDone) Run.Current.Watch(ClanController.Current.Users.UpdateLevel(MainContainer.MetaInventory.LastLevel), "telling the team's server the level");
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
        Run.Current.Watch(TeamsBanner.CheckToRefresh(), "the teams' banner");
    }

    /// <summary>From the map's button, the introduction and the banner.</summary>
    public void Open()
    {
        if (!JwtUtility.IsConnected)
        {
            JwtUtility.OpenNoInternetPopupAndReInitializeJwt();
            return;
        }
        UpdateLevel();
        ClanMainPopupManager.TryToOpenClanPopup();
    }
}
