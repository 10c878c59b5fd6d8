namespace Wemble.LiveOps;

/// <summary>All avatars of players and residents, read from content/data/Profile.</summary>
public sealed class TournamentAvaterConfig
{
    const int FallbackIndex = 6;

    /// <summary>The key of the avatar that players have until they choose one.</summary>
    const string DefaultKey = "1";

    public List<AvatarData> avatars = [];

    public static TournamentAvaterConfig Current =>
        Run.Current.Get<Assets>().Load<TournamentAvaterConfig>("data/Profile/TournamentAvaterConfig")!;

    /// <summary>The key of the player's avatar.</summary>
    public static string OwnKey => string.IsNullOrWhiteSpace(TournamentPref.Avatar) ? DefaultKey : TournamentPref.Avatar;
    public string OwnPicture => Select(OwnKey);

    /// <summary>Finds the name of an avatar's picture. If this version doesn't know the key, it returns a random picture.</summary>
    public string Select(string? key) => (avatars.Find(avatar => avatar.Key == key) ?? GetRandomAvatar()).Picture;

    /// <summary>Finds the name of a picture by the avatar's index in the list. All unknown avatars get the same picture.</summary>
    public string SelectByIndex(int index) => (avatars.ElementAtOrDefault(index) ?? avatars[FallbackIndex]).Picture;

    public AvatarData GetRandomAvatar()
    {
        var common = avatars.FindAll(avatar => !avatar.IsEventAvatar);
        return common[Run.Current.VisualRandom.Next(common.Count)];
    }
}

public sealed class AvatarData
{
    /// <summary>SAVE: don't change the key, because it is stored and sent to servers.</summary>
    public string Key = "";
    public string Picture = "";
    public bool IsEventAvatar;

    /// <summary>Only for avatars that the player must win: the feature that awards the avatar stores a value under this key.</summary>
    public string eventKey = "";

    public bool ShouldShowToPlayer() => !IsEventAvatar || Run.Current.Get<Prefs>().Has(eventKey);
}
