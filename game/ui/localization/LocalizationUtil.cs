namespace Wemble.Ui;

/// <summary>Configurations that lie in a folder of the game's flavour: content/data/HotStreak/Wemble/...</summary>
public static class LocalizationUtil
{
    static Assets Assets => Run.Current.Get<Assets>();

    /// <summary>All of a folder; callers take the first, so its file name decides.</summary>
    public static IReadOnlyList<T> LoadConfigsBasedOnGameID<T>(string baseDirectoryPath) where T : class =>
        Assets.LoadAll<T>($"data/{baseDirectoryPath}{TranslationUtil.GetLanguageForCodeUsage()}/");

    public static T? LoadSingleConfig<T>(string baseDirectoryPath, string fileName) where T : class =>
        Assets.Load<T>($"data/{baseDirectoryPath}/{TranslationUtil.GetLanguageForCodeUsage()}/{fileName}");
}
