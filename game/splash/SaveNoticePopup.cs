using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

/// <summary>What the player must know about the save: it was damaged, it can't be written, or it can again.</summary>
public sealed class SaveNoticePopup : MessagePopup
{
    public const string Path = "popups/save-notice";

    string title = LocalizationTerms.Save.Full.Title, words = LocalizationTerms.Save.Full.Text, mood = "sad";
    string? keptAs;

    public void SayWorksAgain() => (title, words, mood) = (LocalizationTerms.Save.Works.Title, LocalizationTerms.Save.Works.Text, "happy");

    public void Say(SaveDamage damage)
    {
        title = LocalizationTerms.Save.Damaged.Title;
        if (damage.CopyMade is { } made) (words, mood) = (string.Format(LocalizationTerms.Save.Damaged.Restored, Day(made)), "idle");
        else (words, keptAs) = (LocalizationTerms.Save.Damaged.Lost, damage.KeptAs);
    }

    string Day(DateTimeOffset moment)
    {
        var day = LocalTime.Of(moment);
        if (!TranslationUtil.IsPersian()) return $"{day:d MMMM yyyy}";
        var calendar = new System.Globalization.PersianCalendar();
        return PersianUtil.ToLocalizeNumbers($"{calendar.GetYear(day)}/{calendar.GetMonth(day)}/{calendar.GetDayOfMonth(day)}");
    }

    protected override Component Build() => Panel(Look.Normal, title, CloseSelf,
        Parts.Figure("toranj", 240, mood), Message(words),
        keptAs == null ? null : CopyLine(System.IO.Path.GetFileName(keptAs), keptAs, TextWidth),
        Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on"));
}
