using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Ui;
using static Wemble.Tournaments.ChallengePref;

namespace Wemble.Tournaments;

/// <summary>The Champions' Contest: when it is offered, joining it, and its end. It belongs to the run, so replies outlive the scene that asked.</summary>
public sealed class TournamentLogic(Run run)
{
    static readonly TimeSpan reminderAhead = TimeSpan.FromHours(5);

    readonly ContestEnd end = new(run, () => FinishTime);
    int resets;
    bool hasAskedForUnclaimed;

    public static TournamentLogic Current => Run.Current.Get<TournamentLogic>();

    /// <summary>For the table to say once it opens; null: nothing.</summary>
    public string? Error { get; private set; }

    /// <summary>A joined challenge keeps its own, also when the next is offered already.</summary>
    public static TournamentServerConfig Rules => Running?.RewardContent.ServerConfig ?? TournamentServerConfig.Current;

    /// <summary>None: the contest counts cups.</summary>
    public static ItemType ItemTypeToCollect => Rules is { IsCustomItemCollect: true } rules ? (ItemType)rules.CollectItemType : ItemType.None;

    /// <summary>What the score counts.</summary>
    public static Picture Counted => ItemTypeToCollect is var kind and not ItemType.None ? Run.Current.Get<SpriteContainer>().GetSpriteByType(kind)
        : Run.Current.Get<Pictures>().Of(Rules.SpecialTagItem ? "medal" : "cup");

    public static bool HasAnySpecialItem => Rules.IsCustomItemCollect || Rules.SpecialTagItem;

    /// <summary>With those that are still on their way; after the end they can't arrive any more.</summary>
    public static int Cups => TournamentPref.CurrentCup + (IsClaimMode ? 0 : ScoreIncreaseInServer);

    public DateTimeOffset? End => end.Moment;

    static int LastLevel => MainContainer.MetaInventory.LastLevel;
    int LevelStart => TournamentServerConfig.Current.LevelStart ?? run.Get<LevelSource>().LastLevel;
    CupUpload Upload => run.Get<CupUpload>();

    /// <summary>At the start of the map and of a contest's level.</summary>
    public void CheckAndStartTournament()
    {
        if (IsActive && LastLevel < LevelStart && !IsUserAddedToTournament) IsActive = false;
        if (!IsActive && LastLevel >= LevelStart) IsActive = true;
        // A prize may still wait when new levels have closed the contest. Only who has a name can have joined one.
        if (IsActive || (!hasAskedForUnclaimed && GeneralSettingPref.IsUsernameSet())) run.Watch(FindUnclaimed(), "asking for an unclaimed contest");
        if (!IsActive) return;
        // A clock that was ahead for a while had ended it too soon.
        if (IsUserAddedToTournament && IsClaimMode && !IsClaimSent && run.Clock.Utc + reminderAhead < FinishTime) IsClaimMode = false;
        if (TournamentServerConfig.Current.IsActive && LastLevel > LevelStart) run.Watch(LookForOffer(), "asking for a contest");
        NoticeEnd();
        SendCups();
    }

    /// <summary>Whoever shows the time calls it; the end is written once.</summary>
    public void NoticeEnd()
    {
        if (IsUserAddedToTournament && !IsClaimMode && !(run.Clock.Utc < End)) IsClaimMode = true;
    }

    /// <summary>Whoever claims too soon has a clock that is ahead: they play on.</summary>
    internal void GoOn()
    {
        IsClaimMode = IsClaimSent = false;
        end.GoesOn();
    }

    async Task FindUnclaimed()
    {
        hasAskedForUnclaimed = true;
        int askedIn = resets;
        if ((await TournamentApi.GetPlayerTournament()).Data?.NotClaimed.Find(one => !Claimed.Contains(one.Name)) is not { } ended || resets != askedIn) return;
        // The one that is being played keeps its cups; the older one comes up after it.
        if (IsUserAddedToTournament && CurrentTournamentName != ended.Name) return;
        IsActive = IsUserAddedToTournament = IsClaimMode = true;
        (CurrentTournamentName, FinishTime) = (ended.Name, ContestTimes.Moment(ended.FinishTime));
        TournamentPref.LastLevelPlayed = TournamentPref.LastLevelPlayedCount = 1;
        if (ended.RewardContent is { } prizes) Running ??= new() { Name = ended.Name, FinishTime = ended.FinishTime, RewardContent = prizes };
        if (ScoreIncreaseInServer == 0) TournamentPref.CurrentCup = ended.Score;
    }

    /// <returns>False when the server did not answer: nothing has changed then.</returns>
    public async Task<bool> LookForOffer()
    {
        var answer = await TournamentApi.GetTournament(TournamentServerConfig.Current.TournamentType);
        if (!answer.IsOk) return false;
        Offer = answer.Data?.FirstOrDefault();
        IsActive = Offer != null || IsUserAddedToTournament;
        if (Offer is { } offer) TournamentServerConfig.SaveTournamentConfigFromData(offer.RewardContent.ServerConfig);
        return true;
    }

    /// <param name="reminds">Of the end, a few hours before.</param>
    public async Task<bool> Join(ResponseChallengeInfo challenge, bool reminds)
    {
        if (await Enrol(challenge.Name) is not { } joined) return false;
        var finish = ContestTimes.Moment(challenge.FinishTime);
        (CurrentTournamentName, StartTime, FinishTime, Running) = (challenge.Name, run.Clock.Utc, finish, challenge);
        // An older one that ended may have been found meanwhile.
        (TournamentPref.CurrentCup, IsUserAddedToTournament, IsClaimMode) = (joined.Score, true, false);
        Tracker.Adjust.SendEvent(TrackingEvents.Current.AdjustTournamentJoin);
        if (reminds) NotificationController.NotifIdTournamentEnd.Replace(NotificationHelper.CreateEndTournament(finish - reminderAhead));
        SendCups();
        return true;
    }

    /// <summary>Name and face may have been chosen before this server was ever reached. One that it refuses keeps nobody out.</summary>
    internal static async Task<ResponseChallengeScore?> Enrol(string challenge)
    {
        if ((await TournamentApi.SetUsername(TournamentPref.Username!)).Failure == "") return null;
        if ((await TournamentApi.SetAvatar(TournamentPref.Avatar!)).Failure == "") return null;
        return (await TournamentApi.AddUserChallenge(challenge)).Data;
    }

    /// <summary>They add up until the server has them.</summary>
    public void IncreaseScore(int cups)
    {
        Upload.Add(cups);
        SendCups();
    }

    /// <summary>From a gift code. Where no contest runs they wait for the next.</summary>
    public void Give(int points)
    {
        GivenPoints += points;
        SendCups();
    }

    void SendCups()
    {
        if (!IsUserAddedToTournament) return;
        if (!IsClaimMode)
        {
            Upload.Add(GivenPoints);
            GivenPoints = 0;
        }
        run.Watch(Upload.Send(), "sending cups");
    }

    public void HandleIncreaseScoreError(string? key)
    {
        if (key == TournamentApi.Finished) IsClaimMode = true;
        if (key == TournamentApi.Banned) IsUserBaned = true;
        Error = key switch
        {
            null or "" => null,
            TournamentApi.Finished => LocalizationTerms.Fixed.Tournament.ScoreAfterEnd,
            TournamentApi.TooSoon => LocalizationTerms.Fixed.Tournament.ScoreRefused,
            TournamentApi.Banned => LocalizationTerms.Fixed.Tournament.Excluded,
            _ => Error,
        };
    }

    public void ResetTournamentState()
    {
        resets++;
        NotificationController.NotifIdTournamentEnd.Cancel();
        Upload.Forget();
        end.Forget();
        Error = null;
        ResetCurrentTournament();
        Meta.MetaPopupWrapper.RemoveRequestedPopup($"{Meta.PopupName.Tournament}");
        Tracker.Adjust.SendEvent(TrackingEvents.Current.AdjustTournamentReset);
        bool hasNewLevels = run.Get<LevelSource>().LastLevel >= LastLevel;
        if (hasNewLevels) IsActive = false;
        else run.Watch(LookForOffer(), "asking for the next contest");
    }
}
