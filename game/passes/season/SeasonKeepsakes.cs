using Wemble.LiveOps;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>
/// The gifts of a season that the player keeps for good: guests for the garden on the golden track, and a portrait on the free track. They
/// are chosen when the player joins the season, so that the player owns none of them yet. They don't change afterwards, even if the server
/// sends another season. SAVE: don't rename, because stored data contains these names.
/// </summary>
public sealed class SeasonKeepsakes
{
    /// <summary>
    /// The scenes of the guests and the keys of the portraits, in the order of their steps. Empty where the player gets coins and boosters
    /// instead.
    /// </summary>
    public List<string> Scenes = [], Portraits = [];

    /// <summary>Null if there is no season, or if it began in a version that didn't store its keepsakes.</summary>
    public static SeasonKeepsakes? OfCurrentSeason
    {
        get => Stored.Has(SeasonPassPref.KeepsakesKey) ? Stored.JsonOrNew<SeasonKeepsakes>(SeasonPassPref.KeepsakesKey) : null;
        set => Stored.SetJsonWithNulls(SeasonPassPref.KeepsakesKey, value);
    }

    static IEnumerable<SeasonPassStepInfo> StepsWithGuest(SeasonPassConfig season) =>
        season.OrdinarySteps.Where(step => step.VIPReward.HasTaskItem);

    static IEnumerable<SeasonPassReward> RewardsWithPortrait(SeasonPassConfig season) =>
        season.OrdinarySteps.Select(step => step.FreeReward).Where(reward => reward.ProfilePicture);

    static IEnumerable<string> GuestScenesOf(SeasonPassConfig season) => StepsWithGuest(season).Select(step => step.VIPReward.TaskItemPath);
    static IEnumerable<string> PortraitsOf(SeasonPassConfig season) =>
        RewardsWithPortrait(season).Select(reward => reward.ProfilePictureKey);

    /// <summary>
    /// Takes the season's own guests and portrait, and replaces those that the player owns with ones from the following seasons.
    /// </summary>
    public static SeasonKeepsakes ChooseFor(SeasonPassConfig season)
    {
        var all = Seasons.Current.All;
        // Seasons are compared by the path of their pictures.
        int current = Math.Max(0, all.FindIndex(known => known.look == season.containerPath));
        Season[] fromCurrentOn = [.. all[current..], .. all[..current]];
        var allGuestScenes = fromCurrentOn.SelectMany(known => known.guests).Select(guest => guest.scene);
        var allPortraits = fromCurrentOn.Select(known => known.portraitKey);
        return new()
        {
            Scenes = ReplaceOwned(GuestScenesOf(season), allGuestScenes, IsGuestOwned),
            Portraits = ReplaceOwned(PortraitsOf(season), allPortraits, IsPortraitOwned),
        };
    }

    /// <returns>
    /// The planned gifts. Each one that the player owns is replaced with the next one that they lack, or with "" if they have all.
    /// </returns>
    static List<string> ReplaceOwned(IEnumerable<string> planned, IEnumerable<string> all, Func<string, bool> isOwned)
    {
        string[] gifts = [.. planned];
        var replacements = new Queue<string>(all.Except(gifts).Where(gift => !isOwned(gift)));
        var chosen = new List<string>();
        foreach (string gift in gifts)
        {
            if (!isOwned(gift)) chosen.Add(gift);
            else if (replacements.TryDequeue(out string? replacement)) chosen.Add(replacement);
            else chosen.Add("");
        }
        return chosen;
    }

    static bool IsPortraitOwned(string key) => SeasonPassPref.GetProfilePicSnowSeason(key);

    /// <summary>Whether the player has won the guest, such as a cat, that this scene brings into the garden.</summary>
    static bool IsGuestOwned(string scenePath)
    {
        var map = MapServices.Current;
        if (!map.Initializer.IsInitialized) return false;
        if (SeasonPassConfig.Load<TaskModel>(scenePath) is not { } scene) return false;
        if (MainContainer.OwedRewards.OwedCosmetics.Contains(scene.Id)) return true;  // the guest is won, but its scene hasn't played yet
        var newItems = scene.AllSteps.SelectMany(step => step.ClaimInfos).ToList();  // what the scene adds to the garden
        return newItems.Count > 0 && newItems.TrueForAll(item => map.Claim.IsClaimed(item.MapElementConfig, item.VariationElementConfig));
    }

    /// <summary>
    /// Puts the garden guests and portraits that were chosen for this player into the season and its pictures. They can differ from the
    /// season's own ones, for example because the player owned those already. Changes copies, and returns the originals if nothing differs.
    /// </summary>
    public (SeasonPassConfig Season, SaesonPassSpriteContainer Look) ApplyTo(SeasonPassConfig season, SaesonPassSpriteContainer look)
    {
        bool hasSameGifts = GuestScenesOf(season).SequenceEqual(Scenes) && PortraitsOf(season).SequenceEqual(Portraits);
        if (hasSameGifts) return (season, look);

        season = Copy(season);
        look = Copy(look);
        if (FindSeasonOfKeepsakes(season) is { } matching)
        {
            season.containerPath = matching.look;
            season.SeasonPassStartTaskPath = matching.scene;
            var matchingLook = Copy(season.GetSeasonPassContainer());
            // The steps refer to chests and guests by their index, so these two lists stay.
            matchingLook.ChestSprites = look.ChestSprites;
            matchingLook.TasksSprites = look.TasksSprites;
            look = matchingLook;
        }

        // The lists are copied first, because the loops change what they search for.
        foreach (var (step, scene) in StepsWithGuest(season).ToArray().Zip(Scenes))
        {
            bool ownsAllGuests = scene == "";
            if (ownsAllGuests) ReplaceGuestWithGoods(season.SeasonPassVipPopupConfig, step.VIPReward, look);
            else if (Seasons.Current.GuestOf(scene) is { } guest) SetGuest(guest, step, look);
        }

        // The dialog that sells the golden ticket says how many guests it brings. From four on, the text is the same.
        var ticketWords = Seasons.Current.TicketWords;
        int guestCount = Math.Min(StepsWithGuest(season).Count(), ticketWords.Count - 1);
        season.SeasonPassVipPopupConfig.specialRewardText = ticketWords[guestCount];

        foreach (var (reward, portraitKey) in RewardsWithPortrait(season).ToArray().Zip(Portraits)) SetPortrait(portraitKey, reward, look);
        return (season, look);
    }

    /// <summary>
    /// Finds the season whose name and pictures fit these keepsakes. The server sends one season for a quarter of a year, but the player
    /// can play several shorter ones in that time. Each has a new portrait, so the portrait decides, or else the guests.
    /// </summary>
    /// <returns>Null if no known season fits, or if the server's season has pictures of its own.</returns>
    Season? FindSeasonOfKeepsakes(SeasonPassConfig season)
    {
        var all = Seasons.Current.All;
        bool isKnown = all.Exists(known => known.look == season.containerPath);
        if (!isKnown) return null;
        return all.Find(known => Portraits.Contains(known.portraitKey))
            ?? all.Find(known => known.guests.Exists(guest => Scenes.Contains(guest.scene)));
    }

    static T Copy<T>(T original) => StoredJson.Read<T>(StoredJson.Write(original))!;

    /// <summary>The golden gift of this step becomes a guest for the garden, such as a cat.</summary>
    static void SetGuest(SeasonGuest guest, SeasonPassStepInfo step, SaesonPassSpriteContainer look)
    {
        var reward = step.VIPReward;
        step.stepTitle = guest.title;
        reward.TaskItemPath = guest.scene;
        reward.previewTaskModelPath = guest.preview;

        // All cats have the reward type CatGirl. The gift dialog shows them as an animation, and other guests as a picture.
        reward.rewardType = guest.isCat ? SeasonpassVipRewardType.CatGirl : SeasonpassVipRewardType.None;
        look.TasksSprites[reward.IconIndex] = guest.picture;
    }

    /// <summary>The player owns all guests, so this gift becomes a chest.</summary>
    /// <param name="totals">The sums of all golden gifts, shown to the player. The chest is added to them.</param>
    static void ReplaceGuestWithGoods(SeasonPassVipPopupConfig totals, SeasonPassReward reward, SaesonPassSpriteContainer look)
    {
        reward.HasTaskItem = false;  // the guest was the task item
        reward.HasPreview = false;
        reward.ShouldShowInTutorial = false;
        reward.HasChest = true;
        reward.ChestIcon = look.ChestSprites.Length - 1;  // the finest chest is the last one
        reward.ChestReward = Seasons.Current.GuestWorth;
        totals.Add(reward.ChestReward);
    }

    /// <param name="portraitKey">Empty if the player owns all portraits. The gift then becomes coins.</param>
    static void SetPortrait(string portraitKey, SeasonPassReward reward, SaesonPassSpriteContainer look)
    {
        if (portraitKey == "")
        {
            reward.ProfilePicture = false;
            reward.RewardItems = Seasons.Current.PortraitWorth;
            return;
        }
        var avatar = TournamentAvaterConfig.Current.avatars.Find(known => known.eventKey == portraitKey);
        if (avatar == null) return;
        reward.ProfilePictureKey = portraitKey;
        look.ProfilePic = avatar.Picture;
    }
}
