using System.Globalization;

namespace Wemble.Ui;

/// <summary>
/// Static methods for texts and for everything else that depends on the language. For texts, use the constants in <c>LocalizationTerms</c>.
/// </summary>
public static class TranslationUtil
{
    static Localization Localization => Run.Current.Get<Localization>();

    public static string Get(string term) => Localization.Get(term);

    public static bool IsRTL() => Run.Current.Get<Reading>().RightToLeft;
    public static bool IsEnglish() => Localization.IsEnglish;
    public static bool IsPersian() => Localization.IsPersian;
    public static void SetPersian() => Localization.Language = Localization.WemblePersian;
    public static void SetEnglish() => Localization.Language = Localization.WembleEnglish;

    /// <summary>
    /// The edition of the game that belongs to the chosen language. Features load their configuration from a folder with this name.
    /// </summary>
    public static string GetLanguageForCodeUsage() => Localization.Language switch
    {
        "Drusk-English" or "Drusk-Persian" => "Drusk",
        Localization.WembleEnglish or Localization.WemblePersian => "Wemble",
        _ => "idk",
    };

    /// <summary>
    /// Changes an alignment of texts from left or right to the side where reading starts. Centred and justified texts stay as they are. The
    /// lowest byte of the number is the horizontal alignment: 1 is left, 4 is right. The rest is the vertical alignment.
    /// </summary>
    public static int SetAlignment(int alignment)
    {
        const int left = 1, right = 4, horizontalBits = 0xFF;
        int side = alignment & horizontalBits;
        int start = IsRTL() ? right : left;
        return side is left or right ? alignment - side + start : alignment;
    }

    /// <summary>A price without its currency. In English the number is in hundredths: 250 is shown as 2.50.</summary>
    public static string GetPrice(int price) => PersianUtil.ToLocalizeNumbers(IsEnglish()
        ? string.Create(CultureInfo.InvariantCulture, $"{price / 100}.{price % 100:00}")
        : price.ToString("N0", CultureInfo.InvariantCulture));

    /// <summary>
    /// How long a booster is free: " 2 hours", or " 90 minutes" if it isn't a whole number of hours. The digits are Western ones.
    /// </summary>
    public static string HandleInfiniteBoosters(int minutes)
    {
        var (value, unit) = InHoursOrMinutes(minutes);
        return $" {value} {unit}";
    }

    /// <summary>
    /// How long a booster is free, for cards with a large number and a small line below. In Persian the number and the unit are separate.
    /// In English the number is empty and the line contains both.
    /// </summary>
    public static (string Number, string Line) GetInfiniteBoosterTexts(int minutes)
    {
        var (value, unit) = InHoursOrMinutes(minutes);
        return IsEnglish() ? ("", $" {value} {unit}") : (PersianUtil.ToLocalizeNumbers($"{value}"), unit);
    }

    static (int Value, string Unit) InHoursOrMinutes(int minutes) => minutes % 60 == 0
        ? (minutes / 60, LocalizationTerms.General.Utils.Time.Hour)
        : (minutes, LocalizationTerms.General.Utils.Time.Min);
}
