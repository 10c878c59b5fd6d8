namespace Wemble.Ui;

/// <summary>
/// Loads configuration files from the folder of this edition of the game, such as <c>content/data/HotStreak/Wemble/</c>. See
/// <see cref="TranslationUtil.GetLanguageForCodeUsage"/>.
/// </summary>
public static class LocalizationUtil
{
    static Assets Assets => Run.Current.Get<Assets>();

    /// <summary>Loads all files of the folder, ordered by their names. Most callers use only the first.</summary>
    public static IReadOnlyList<T> LoadConfigsBasedOnGameID<T>(string baseDirectoryPath) where T : class =>
        Assets.LoadAll<T>($"data/{baseDirectoryPath}{TranslationUtil.GetLanguageForCodeUsage()}/");

    public static T? LoadSingleConfig<T>(string baseDirectoryPath, string fileName) where T : class =>
        Assets.Load<T>($"data/{baseDirectoryPath}/{TranslationUtil.GetLanguageForCodeUsage()}/{fileName}");
}
