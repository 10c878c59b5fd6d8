using System.Globalization;

namespace Wemble.Ui;

/// <summary>Short ways to the texts and to what follows from the language. Terms have names of their own: <c>LocalizationTerms</c>.</summary>
public static class TranslationUtil
{
    static Localization Localization => Run.Current.Get<Localization>();

    public static string Get(string term) => Localization.Get(term);

    public static bool IsRTL() => Run.Current.Get<Reading>().RightToLeft;
    public static bool IsEnglish() => Localization.IsEnglish;
    public static bool IsPersian() => Localization.IsPersian;
    public static void SetPersian() => Localization.Language = Localization.WemblePersian;
    public static void SetEnglish() => Localization.Language = Localization.WembleEnglish;

    /// <summary>The game's flavour: the name of the folder from which features load their configuration.</summary>
    public static string GetLanguageForCodeUsage() => Localization.Language switch
    {
        "Drusk-English" or "Drusk-Persian" => "Drusk",
        Localization.WembleEnglish or Localization.WemblePersian => "Wemble",
        _ => "idk",
    };

    /// <summary>
    /// Turns the left or right of an alignment code to the side where reading starts; 1 is left and 4 right, each beside one code
    /// for the height. Centred and justified texts stay.
    /// </summary>
    public static int SetAlignment(int alignment)
    {
        const int left = 1, right = 4, sides = 0xFF;
        int side = alignment & sides, start = IsRTL() ? right : left;
        return side is left or right ? alignment - side + start : alignment;
    }

    /// <summary>A price without currency: in English the number counts hundredths.</summary>
    public static string GetPrice(int price) => PersianUtil.EnglishToArabicNumber(IsEnglish()
        ? string.Create(CultureInfo.InvariantCulture, $"{price / 100}.{price % 100:00}")
        : price.ToString("N0", CultureInfo.InvariantCulture));

    /// <summary>How long a booster is free: whole hours as hours, everything else as minutes. The digits are Western ones.</summary>
    public static string HandleInfiniteBoosters(int minutes)
    {
        var (value, unit) = Length(minutes);
        return $" {value} {unit}";
    }

    /// <summary>The same for a card with a large number and a small line: English keeps all of it in the line.</summary>
    public static (string Number, string Line) GetInfiniteBoosterTexts(int minutes)
    {
        var (value, unit) = Length(minutes);
        return IsEnglish() ? ("", $" {value} {unit}") : (PersianUtil.EnglishToArabicNumber($"{value}"), unit);
    }

    static (int Value, string Unit) Length(int minutes) => minutes % 60 == 0
        ? (minutes / 60, LocalizationTerms.General.Utils.Time.Hour)
        : (minutes, LocalizationTerms.General.Utils.Time.Min);
}
