using static SDL.SDL3;

namespace Wemble.Desktop;

/// <summary>Finds out the system's language. .NET can't tell, because the game is built with InvariantGlobalization.</summary>
static unsafe class SystemLanguage
{
    public static bool IsEnglish => OperatingSystem.IsLinux() ? IsEnglishOnLinux(Environment.GetEnvironmentVariable) : IsPreferred("en");

    static bool IsPreferred(string language)
    {
        using var preferred = SDL_GetPreferredLocales();
        return preferred is { Count: > 0 } && PtrToStringUTF8(preferred[0].language) == language;
    }

    /// <summary>
    /// Reads the language of texts from the environment variables, as other programs on Linux do. SDL would return the language of dates
    /// and numbers, which may be another one.
    /// </summary>
    /// <param name="readVariable">Returns the value of an environment variable.</param>
    internal static bool IsEnglishOnLinux(Func<string, string?> readVariable)
    {
        string[] names = ["LC_ALL", "LC_MESSAGES", "LANG"];
        string locale = names.Select(readVariable).FirstOrDefault(value => !string.IsNullOrEmpty(value)) ?? "C";

        // LANGUAGE is a list of languages. It counts before the others, unless those say "C" (no language).
        string? languages = locale == "C" ? null : readVariable("LANGUAGE");
        if (!string.IsNullOrEmpty(languages)) locale = languages;
        return locale.Split('_', '.', '@', ':')[0] == "en";
    }
}
