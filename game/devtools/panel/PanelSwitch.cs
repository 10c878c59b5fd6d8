using SkiaSharp;
using static Wemble.Host.Parts;

namespace Wemble.DevTools;

/// <summary>
/// Opens and closes the developers' panel, by F12 or by a click on a small trigger at the window's left edge. It stays when another scene
/// opens. In a player's game it doesn't exist.
/// </summary>
public sealed class PanelSwitch : Component
{
    const int InFrontOfEverything = 30_000;
    static readonly SKColor triggerColour = new(0xB00B6974);

    Canvas canvas = null!;
    Slot<DebugPanel> panel;
    Plate triggerPlate = null!;

    public static PanelSwitch? Of(Run run) => run.Root.FindBelow<PanelSwitch>();

    /// <summary>
    /// Adds the panel to a debug build, and to any build that is started with <c>--dev</c>. Call this after <see cref="BuildInfo.Choose"/>.
    /// </summary>
    public static void SetUp(Run run, bool isForDevelopers)
    {
        if (!isForDevelopers && BuildInfo.GetDefault().buildType != BuildType.Debug) return;
        var panelObject = run.Root.Make("workbench", o => o.Add(new PanelSwitch()));
        run.Scenes.KeepAcrossScenes(panelObject);
    }

    /// <summary>Whether the trigger is drawn. A click on its place works even if it isn't.</summary>
    public bool IsTriggerVisible { set => triggerPlate.Alpha = value ? 1 : 0; }

    protected override void Created()
    {
        canvas = Canvas.InFrontOf(Object.Add<Camera>(), InFrontOfEverything);
        canvas.IsAlwaysLeftToRight = true;
        canvas.Open(new Trigger(this));
    }

    protected override void Frame()
    {
        if (Run.Get<Keys>().WentDown(EditKey.F12)) Toggle();
    }

    public void Toggle()
    {
        var openPanel = panel.Value;
        if (openPanel != null) openPanel.Close();
        else panel.Value = canvas.Open(new DebugPanel(Run.Get<DebugOptionSet>()));
    }

    sealed class Trigger(PanelSwitch owner) : View
    {
        protected override Component Build()
        {
            owner.triggerPlate = Plate(triggerColour, cornerRadius: 8);
            return Layers(Layers(owner.triggerPlate.Size(14, 110)).Size(30, 120).At(0, .5f).Tap(owner.Toggle).Named("workbench")).Fill();
        }
    }
}
