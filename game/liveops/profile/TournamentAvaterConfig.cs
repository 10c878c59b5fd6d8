namespace Wemble.LiveOps;

/// <summary>The faces that players and residents wear: content/data/Profile. All its answers are names of pictures.</summary>
public sealed class TournamentAvaterConfig
{
    const int StandInPosition = 6;

    public List<AvatarData> avatars = [];

    public static TournamentAvaterConfig Current => Run.Current.Get<Assets>().Load<TournamentAvaterConfig>("data/Profile/TournamentAvaterConfig")!;

    /// <summary>Of this game's player. Who has not chosen a face wears the first.</summary>
    public static string OwnKey => string.IsNullOrWhiteSpace(TournamentPref.Avatar) ? "1" : TournamentPref.Avatar;
    public string OwnPicture => Select(OwnKey);

    /// <summary>For a key that this version does not know: any face, and another one each time.</summary>
    public string Select(string? key) => (avatars.Find(avatar => avatar.Key == key) ?? GetRandomAvatar()).Picture;

    public string SelectByIndex(int index) => (avatars.ElementAtOrDefault(index) ?? avatars[StandInPosition]).Picture;

    public AvatarData GetRandomAvatar()
    {
        var common = avatars.FindAll(avatar => !avatar.IsEventAvatar);
        return common[Run.Current.VisualRandom.Next(common.Count)];
    }
}

public sealed class AvatarData
{
    /// <summary>SAVE: stored, and sent to servers.</summary>
    public string Key = "";
    public string Picture = "";
    public bool IsEventAvatar;

    /// <summary>The feature that awards it stores something under this name.</summary>
    public string eventKey = "";

    public bool ShouldShowToPlayer() => !IsEventAvatar || Run.Current.Get<Prefs>().Has(eventKey);
}
