using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>The small panel behind the gear: music, sounds, and the way out of the level.</summary>
public sealed class LevelSettings(LevelManager level) : View
{
    const double Seconds = .2;
    Component panel = null!;
    SceneObject sheet = null!;

    public bool IsOpen { get; private set; }

    /// <summary>The player wants to leave the level.</summary>
    public event Action QuitWanted = () => { };

    protected override Component Build()
    {
        var shade = Part("sheet", new Shade { Colour = new(0x66000000) });
        sheet = shade.Object;
        // Over the gear, which stands on the right in both languages.
        float right = Run.Get<Reading>().RightToLeft ? 0 : 1;
        panel = Column(Theme.Gap,
                Switch("music", LocalizationTerms.Core.Level.Music, AppSettingPref.GetMusic(), AppSettingPref.SetMusic),
                Switch("sound", LocalizationTerms.Core.Level.Sound, AppSettingPref.GetSFX(), AppSettingPref.SetSFX),
                Button(Row(14, Icon("icon-exit", 54), Text(LocalizationTerms.Core.Level.Leave)), Leave, ButtonLook.Danger).Wide(430).Named("exit"))
            .Pad(36, 36, 36, 44).On(Run.Get<Pictures>().Of("panel")).At(right, 1, right == 0 ? 150 : -150, -40);
        sheet.Active = panel.Object.Active = IsOpen;
        return Layers(shade.Fill().Tap(Toggle), panel).Fill();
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

    /// <summary>Nothing while a lesson needs the player, the level is over, or a tool waits for its cell.</summary>
    public void Toggle()
    {
        if (level.IsTutorialLockBooster || level.recentlyStateChanged || level.Grid.SelectedTool != null) return;
        if (IsOpen) ClosePanel();
        else Open();
    }

    void Open()
    {
        IsOpen = sheet.Active = panel.Object.Active = true;
        panel.Object.Scale = default;
        panel.Object.ScaleTo(1, Seconds).With(Ease.OutBack);
    }

    public void ClosePanel()
    {
        if (!IsOpen) return;
        IsOpen = sheet.Active = false;
        var closing = panel.Object;
        closing.StopMotion();
        closing.ScaleTo(0, Seconds).OnEnd(() => closing.Active = IsOpen);
    }

    void Leave()
    {
        ClosePanel();
        QuitWanted();
    }
}
