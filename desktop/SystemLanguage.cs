using static SDL.SDL3;

namespace Wemble.Desktop;

/// <summary>What the player's system speaks. The runtime can't tell: the game runs without its cultures.</summary>
static unsafe class SystemLanguage
{
    public static bool IsEnglish => OperatingSystem.IsLinux() ? SaysEnglish(Environment.GetEnvironmentVariable) : IsFirstOfTheSystem("en");

    static bool IsFirstOfTheSystem(string language)
    {
        using var wished = SDL_GetPreferredLocales();
        return wished is { Count: > 0 } && PtrToStringUTF8(wished[0].language) == language;
    }

    /// <summary>
    /// As other programs there find the language of their texts. The window's library would take that of dates and numbers, where a
    /// player has chosen another one for texts.
    /// </summary>
    internal static bool SaysEnglish(Func<string, string?> variable)
    {
        string locale = new[] { "LC_ALL", "LC_MESSAGES", "LANG" }.Select(variable).FirstOrDefault(value => !string.IsNullOrEmpty(value)) ?? "C";
        if (locale != "C" && variable("LANGUAGE") is { Length: > 0 } wished) locale = wished;
        return locale.Split('_', '.', '@', ':')[0] == "en";
    }
}
