using Wemble.Ui;

namespace Wemble.Tests.Ui;

public sealed class LocalizationTests : InsideRun
{
    public LocalizationTests()
    {
        Game.Prepare(Run);
    }

    static void Speak(string language)
    {
        if (language == "en") TranslationUtil.SetEnglish();
        else TranslationUtil.SetPersian();
    }

    [Fact]
    public void TermsFollowTheLanguageAtOnce()
    {
        Assert.Equal(("شروع", true), (PlainTerms.Play, Run.Get<Reading>().RightToLeft));
        TranslationUtil.SetEnglish();
        Assert.Equal(("Play", false), (PlainTerms.Play, Run.Get<Reading>().RightToLeft));
        Assert.Equal("Toranj", LocalizationTerms.Characters.Zozo);
    }

    /// <summary>The language must not change when the player changes the language of the system.</summary>
    [Fact]
    public void FirstLanguageIsKeptIfTheSystemsLanguageChanges()
    {
        using var folder = new TempFolder();
        foreach (var (offered, spoken) in new[] { ("Wemble-Persian", "Wemble-Persian"), ("Wemble-English", "Wemble-Persian") })
        {
            using var run = new Run(new() { Data = folder });
            var texts = run.Get<Localization>();
            texts.SetDefaultLanguage(offered);
            Assert.Equal(spoken, texts.Language);
        }
    }

    [Fact]
    public void AMissingTermIsReported() => Assert.Throws<KeyNotFoundException>(() => TranslationUtil.Get("General/Nowhere"));

    [Theory]
    [InlineData("fa", 257, 260)]
    [InlineData("fa", 260, 260)]
    [InlineData("en", 260, 257)]
    [InlineData("en", 257, 257)]
    [InlineData("fa", 514, 514)]
    [InlineData("fa", 8193, 8196)]
    public void TextsAlignToTheSideWhereReadingStarts(string language, int written, int shown)
    {
        Speak(language);
        Assert.Equal(shown, TranslationUtil.SetAlignment(written));
        Assert.Equal(shown, TranslationUtil.SetAlignment(TranslationUtil.SetAlignment(written)));
    }

    [Theory]
    [InlineData("en", 1905, "19.05")]
    [InlineData("en", 5, "0.05")]
    [InlineData("fa", 1234567, "۱,۲۳۴,۵۶۷")]
    public void PricesAreWrittenForTheLanguage(string language, int price, string shown)
    {
        Speak(language);
        Assert.Equal(shown, TranslationUtil.GetPrice(price));
    }

    [Theory]
    [InlineData(0, " 0 h", "۰")]
    [InlineData(90, " 90 min", "۹۰")]
    [InlineData(120, " 2 h", "۲")]
    public void FreeBoosterTimeIsShownInWholeHoursOrMinutes(int minutes, string line, string number)
    {
        Assert.Equal(number, TranslationUtil.GetInfiniteBoosterTexts(minutes).Number);
        TranslationUtil.SetEnglish();
        Assert.Equal(line, TranslationUtil.HandleInfiniteBoosters(minutes));
        Assert.Equal(("", line), TranslationUtil.GetInfiniteBoosterTexts(minutes));
    }

    [Fact]
    public void RemainingTimesReadAsDaysOrAsAClock()
    {
        TimeSpan Hours(double hours) => TimeSpan.FromHours(hours);
        Assert.Equal("۲۳:۵۹:۵۹", TimeUtil.GetTimeStringWithDayOrTime(new(23, 59, 59)));
        Assert.Equal("۰۰:۰۵:۰۳", TimeUtil.PresentTimeWithDayOrTime(new(0, 5, 3)));
        TranslationUtil.SetEnglish();
        Assert.Equal(["1 day", "2 days", "4 days"], [TimeUtil.GetTimeStringWithDayOrTime(Hours(24)),
            TimeUtil.PresentTimeWithDayOrTime(Hours(29)), TimeUtil.PresentTimeWithDayOrTime(Hours(72))]);
        Assert.Equal(["00:00:00", "1 day", "2", "2", "3"],
            [TimeUtil.ConvertTimeSpanToTimeInGame(Hours(24)), TimeUtil.ConvertTimeSpanToTimeInGame(Hours(36)),
                .. new[] { 37.0, 60, 61 }.Select(h => TimeUtil.ConvertTimeSpanToTimeInGame(Hours(h)).Split(' ')[0])]);
    }
}
