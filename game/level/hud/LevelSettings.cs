using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>The small panel that the settings button opens in a level: music, sounds, "Continue" and "Leave".</summary>
public sealed class LevelSettings(LevelManager level) : View
{
    const double AnimationSeconds = .2;
    Block panel = null!;
    Shade shade = null!;

    /// <summary>From 0, closed, to 1, open.</summary>
    float openness;

    public bool IsOpen { get; private set; }

    /// <summary>Raised when the player taps "Leave".</summary>
    public event Action QuitWanted = () => { };

    protected override Component Build()
    {
        shade = Part("sheet", new Shade { Colour = new(0x66000000) });
        // The panel stands beside the settings button.
        var plate = Column(Theme.Gap,
                Switch("music", LocalizationTerms.Core.Level.Music, AppSettingPref.GetMusic(), AppSettingPref.SetMusic),
                Switch("sound", LocalizationTerms.Core.Level.Sound, AppSettingPref.GetSFX(), AppSettingPref.SetSFX),
                Button(LocalizationTerms.General.Utils.ContinueGame, ClosePanel).Wide(430).Named("resume"),
                Button(Row(14, Icon("icon-exit", 54).MirroredForRtl(), Text(LocalizationTerms.Core.Level.Leave)), Leave, ButtonLook.Danger)
                    .Wide(430).Named("exit"))
            .Pad(36, 36, 36, 44).On("panel").FromLeft(1, 1, -210, -40);
        panel = plate.Object.Add(new Block { FadesAsOne = true });
        SetOpenness(openness);
        return Layers(shade.Fill().Tap(ClosePanel), plate).Fill();
    }

    Component Switch(string picture, string words, bool isOn, Action<bool> changed)
    {
        var icon = Icon(isOn ? picture : $"{picture}-off", 70);
        return Row(18, icon, Text(words).OneLine(), Space().Grow(), Kit.Toggle(isOn, isNowOn =>
        {
            changed(isNowOn);
            icon.Picture = Run.Get<Pictures>().Of(isNowOn ? picture : $"{picture}-off");
        })).Wide(430);
    }

    /// <summary>
    /// Opens or closes the panel. It doesn't open while a lesson needs the player's attention, after the end of the level, or while the
    /// player chooses a cell for a tool. It can always be closed, because a lesson may begin while it is open.
    /// </summary>
    public void Toggle()
    {
        if (IsOpen)
        {
            ClosePanel();
            return;
        }
        bool lessonNeedsAttention = level.IsTutorialLockBooster;
        bool canOpen = !lessonNeedsAttention && level.Outcome == LevelOutcome.Playing && level.Grid.SelectedTool == null;
        if (canOpen) Animate(open: true);
    }

    public void ClosePanel()
    {
        if (IsOpen) Animate(open: false);
    }

    void Animate(bool open)
    {
        IsOpen = open;
        Object.StopMotion();
        SetOpenness(openness);  // makes the panel visible if it opens
        Object.Animate(openness, open ? 1 : 0, AnimationSeconds, value => SetOpenness((float)value));
    }

    void SetOpenness(float value)
    {
        openness = value;
        shade.Alpha = value;
        panel.Alpha = value;
        panel.Object.Scale = new(value, value, 1);
        bool isVisible = IsOpen || value > 0;
        shade.Object.Active = isVisible;
        panel.Object.Active = isVisible;
    }

    void Leave()
    {
        ClosePanel();
        QuitWanted();
    }
}
