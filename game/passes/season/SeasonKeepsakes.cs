using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>
/// What a player's season gives for good: the golden track's guests for the garden, and the free one's portrait. They are chosen when the player
/// joins it, all new to them, and stay what was promised, whatever season the server sends meanwhile. SAVE: the names.
/// </summary>
public sealed class SeasonKeepsakes
{
    /// <summary>In the order of their steps; an empty one: goods take its place.</summary>
    public List<string> Scenes = [], Portraits = [];

    /// <summary>Null: of a season that began before they were stored.</summary>
    public static SeasonKeepsakes? Promised
    {
        get => Stored.Has(SeasonPassPref.KeepsakesKey) ? Stored.JsonOrNew<SeasonKeepsakes>(SeasonPassPref.KeepsakesKey) : null;
        set => Stored.SetJsonWithNulls(SeasonPassPref.KeepsakesKey, value);
    }

    static IEnumerable<SeasonPassStepInfo> WithGuest(SeasonPassConfig season) => season.OrdinarySteps.Where(step => step.VIPReward.HasTaskItem);
    static IEnumerable<SeasonPassReward> WithPortrait(SeasonPassConfig season) => season.OrdinarySteps.Select(step => step.FreeReward).Where(reward => reward.ProfilePicture);
    static IEnumerable<string> ScenesOf(SeasonPassConfig season) => WithGuest(season).Select(step => step.VIPReward.TaskItemPath);
    static IEnumerable<string> PortraitsOf(SeasonPassConfig season) => WithPortrait(season).Select(reward => reward.ProfilePictureKey);

    public static SeasonKeepsakes ChooseFor(SeasonPassConfig season)
    {
        var all = Seasons.Current.All;
        int now = Math.Max(0, all.FindIndex(one => one.look == season.containerPath));
        Season[] next = [.. all[now..], .. all[..now]];
        return new()
        {
            Scenes = New(ScenesOf(season), next.SelectMany(one => one.guests).Select(guest => guest.scene), IsInGarden),
            Portraits = New(PortraitsOf(season), next.Select(one => one.portraitKey), SeasonPassPref.GetProfilePicSnowSeason),
        };
    }

    /// <summary>What the player has already gives way to the next that they lack.</summary>
    static List<string> New(IEnumerable<string> own, IEnumerable<string> all, Func<string, bool> isOwned)
    {
        string[] wanted = [.. own];
        var others = new Queue<string>(all.Except(wanted).Where(one => !isOwned(one)));
        return [.. wanted.Select(one => !isOwned(one) ? one : others.TryDequeue(out string? other) ? other : "")];
    }

    /// <summary>Or on its way there.</summary>
    static bool IsInGarden(string scene)
    {
        var map = MapServices.Current;
        if (!map.Initializer.IsInitialized || SeasonPassConfig.Load<TaskModel>(scene) is not { } task) return false;
        var given = task.AllSteps.SelectMany(step => step.ClaimInfos).ToList();
        return MainContainer.OwedRewards.OwedCosmetics.Contains(task.Id)
            || given.Count > 0 && given.TrueForAll(claim => map.Claim.IsClaimed(claim.MapElementConfig, claim.VariationElementConfig));
    }

    /// <summary>The season as this player has it. One that gives just these stays as it is.</summary>
    public (SeasonPassConfig Season, SaesonPassSpriteContainer Look) PutInto(SeasonPassConfig season, SaesonPassSpriteContainer look)
    {
        if (ScenesOf(season).SequenceEqual(Scenes) && PortraitsOf(season).SequenceEqual(Portraits)) return (season, look);
        (season, look) = (Copy(season), Copy(look));
        if (FindDress(season) is { } dress)
        {
            (season.containerPath, season.SeasonPassStartTaskPath) = (dress.look, dress.scene);
            var (chests, guests) = (look.ChestSprites, look.TasksSprites);  // the steps name these by their place
            look = Copy(season.GetSeasonPassContainer());
            (look.ChestSprites, look.TasksSprites) = (chests, guests);
        }
        season.Init();
        foreach (var (step, scene) in WithGuest(season).ToArray().Zip(Scenes))
            if (scene == "") PutGoods(season.SeasonPassVipPopupConfig, step.VIPReward, look);
            else if (Seasons.Current.GuestOf(scene) is { } guest) Invite(guest, step, look);
        season.SeasonPassVipPopupConfig.specialRewardText = Seasons.Current.TicketWords[Math.Min(WithGuest(season).Count(), Seasons.Current.TicketWords.Count - 1)];
        foreach (var (reward, key) in WithPortrait(season).ToArray().Zip(Portraits))
            if (key == "") (reward.ProfilePicture, reward.RewardItems) = (false, Seasons.Current.PortraitWorth);
            else if (TournamentAvaterConfig.Current.avatars.Find(avatar => avatar.eventKey == key) is { } face) (reward.ProfilePictureKey, look.ProfilePic) = (key, face.Picture);
        return (season, look);
    }

    /// <summary>
    /// Several seasons fit into a quarter, and the server calls them all alike. The portrait is new each time and open to everyone, so the
    /// season goes by that, then by its guests. Null: nothing is new, or the server has a dress of its own.
    /// </summary>
    Season? FindDress(SeasonPassConfig season)
    {
        var all = Seasons.Current.All;
        return !all.Exists(one => one.look == season.containerPath) ? null
            : all.Find(one => Portraits.Contains(one.portraitKey)) ?? all.Find(one => one.guests.Exists(guest => Scenes.Contains(guest.scene)));
    }

    static T Copy<T>(T original) => StoredJson.Read<T>(StoredJson.Write(original))!;

    static void Invite(SeasonGuest guest, SeasonPassStepInfo step, SaesonPassSpriteContainer look)
    {
        var reward = step.VIPReward;
        (step.stepTitle, reward.TaskItemPath, reward.previewTaskModelPath) = (guest.title, guest.scene, guest.preview);
        reward.rewardType = guest.isCat ? SeasonpassVipRewardType.CatGirl : SeasonpassVipRewardType.None;
        look.TasksSprites[reward.IconIndex] = guest.picture;
    }

    static void PutGoods(SeasonPassVipPopupConfig totals, SeasonPassReward reward, SaesonPassSpriteContainer look)
    {
        reward.HasTaskItem = reward.HasPreview = reward.ShouldShowInTutorial = false;
        (reward.HasChest, reward.ChestIcon, reward.ChestReward) = (true, look.ChestSprites.Length - 1, Seasons.Current.GuestWorth);
        totals.Add(reward.ChestReward);
    }
}
