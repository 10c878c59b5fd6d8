using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>The small panel behind the gear: music, sounds, the way back and the way out of the level.</summary>
public sealed class LevelSettings(LevelManager level) : View
{
    const double Seconds = .2;
    Block panel = null!;
    Shade sheet = null!;

    /// <summary>From 0, closed, to 1, open.</summary>
    float shown;

    public bool IsOpen { get; private set; }

    /// <summary>The player wants to leave the level.</summary>
    public event Action QuitWanted = () => { };

    protected override Component Build()
    {
        sheet = Part("sheet", new Shade { Colour = new(0x66000000) });
        // Beside the gear.
        var plate = Column(Theme.Gap,
                Switch("music", LocalizationTerms.Core.Level.Music, AppSettingPref.GetMusic(), AppSettingPref.SetMusic),
                Switch("sound", LocalizationTerms.Core.Level.Sound, AppSettingPref.GetSFX(), AppSettingPref.SetSFX),
                Button(LocalizationTerms.General.Utils.ContinueGame, ClosePanel).Wide(430).Named("resume"),
                Button(Row(14, Icon("icon-exit", 54).MirroredForRtl(), Text(LocalizationTerms.Core.Level.Leave)), Leave, ButtonLook.Danger).Wide(430).Named("exit"))
            .Pad(36, 36, 36, 44).On("panel").FromLeft(1, 1, -210, -40);
        panel = plate.Object.Add(new Block { FadesAsOne = true });
        Show(shown);
        return Layers(sheet.Fill().Tap(ClosePanel), plate).Fill();
    }

    Component Switch(string picture, string words, bool isOn, Action<bool> changed)
    {
        var icon = Icon(isOn ? picture : $"{picture}-off", 70);
        return Row(18, icon, Text(words).OneLine(), Space().Grow(), Kit.Toggle(isOn, now =>
        {
            changed(now);
            icon.Picture = Run.Get<Pictures>().Of(now ? picture : $"{picture}-off");
        })).Wide(430);
    }

    /// <summary>
    /// It stays shut while a lesson needs the player, the level is over, or a tool waits for its cell. It always closes: a lesson
    /// may have begun behind it.
    /// </summary>
    public void Toggle()
    {
        if (IsOpen) ClosePanel();
        else if (!level.IsTutorialLockBooster && !level.recentlyStateChanged && level.Grid.SelectedTool == null) Move(open: true);
    }

    public void ClosePanel()
    {
        if (IsOpen) Move(open: false);
    }

    void Move(bool open)
    {
        IsOpen = open;
        Object.StopMotion();
        Show(shown);
        Object.Value(shown, open ? 1 : 0, Seconds, share => Show((float)share));
    }

    void Show(float share)
    {
        shown = sheet.Alpha = panel.Alpha = share;
        panel.Object.Scale = new(share, share, 1);
        sheet.Object.Active = panel.Object.Active = IsOpen || share > 0;
    }

    void Leave()
    {
        ClosePanel();
        QuitWanted();
    }
}
