using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

/// <summary>
/// Tells the player about a problem with the save. Without further calls it says that the game can't be saved. <see cref="ShowDamage"/> and
/// <see cref="ShowWorksAgain"/> choose another message.
/// </summary>
public sealed class SaveNoticePopup : MessagePopup
{
    public const string Path = "popups/save-notice";

    string title = LocalizationTerms.Save.Full.Title, message = LocalizationTerms.Save.Full.Text, animation = "sad";

    /// <summary>Where the damaged save was put, so that the player can send it to support.</summary>
    string? fileForSupport;

    public void ShowWorksAgain()
    {
        title = LocalizationTerms.Save.Works.Title;
        message = LocalizationTerms.Save.Works.Text;
        animation = "happy";
    }

    public void ShowDamage(SaveDamage damage)
    {
        title = LocalizationTerms.Save.Damaged.Title;
        if (damage.CopyMade is { } copyDate)
        {
            // The game has gone on with an older copy of the save.
            message = string.Format(LocalizationTerms.Save.Damaged.Restored, DateText(copyDate));
            animation = "idle";  // neither sad nor happy
            return;
        }
        message = LocalizationTerms.Save.Damaged.Lost;
        fileForSupport = damage.KeptAs;  // the dialog shows this file's name, and a button that copies its path
    }

    static string DateText(DateTimeOffset moment)
    {
        var day = LocalTime.Of(moment);
        if (!TranslationUtil.IsPersian()) return $"{day:d MMMM yyyy}";
        var calendar = new System.Globalization.PersianCalendar();
        return PersianUtil.ToLocalizeNumbers($"{calendar.GetYear(day)}/{calendar.GetMonth(day)}/{calendar.GetDayOfMonth(day)}");
    }

    protected override Component Build() => Panel(Look.Normal, title, CloseSelf,
        Parts.Figure("toranj", 240, animation), Message(message),
        fileForSupport == null ? null : CopyLine(System.IO.Path.GetFileName(fileForSupport), fileForSupport, TextWidth),
        Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on"));
}
