using SkiaSharp;
using static Wemble.Host.Parts;

namespace Wemble.DevTools;

/// <summary>Opens and closes the developers' panel, over any scene and through every change of scene. A player's game has none.</summary>
public sealed class PanelSwitch : Component
{
    const int InFrontOfEverything = 30_000;
    static readonly SKColor triggerColour = new(0xB00B6974);

    Canvas canvas = null!;
    Slot<DebugPanel> panel;
    Plate trigger = null!;

    public static PanelSwitch? Of(Run run) => run.Root.FindBelow<PanelSwitch>();

    /// <summary>After the game is prepared: in a build for debugging, or where it is asked for.</summary>
    public static void SetUp(Run run, bool isAskedFor)
    {
        if (isAskedFor || BuildInfo.GetDefault().buildType == BuildType.Debug) run.Scenes.KeepAcrossScenes(run.Root.Make("workbench", o => o.Add(new PanelSwitch())));
    }

    /// <summary>Unseen it still takes a click.</summary>
    public bool IsTriggerSeen { set => trigger.Alpha = value ? 1 : 0; }

    protected override void Created()
    {
        canvas = Canvas.InFrontOf(Object.Add<Camera>(), InFrontOfEverything);
        canvas.KeepsLeft = true;
        canvas.Open(new Trigger(this));
    }

    protected override void Frame()
    {
        if (Run.Get<Keys>().WentDown(EditKey.F12)) Toggle();
    }

    public void Toggle()
    {
        if (panel.Value is { } open) open.Close();
        else panel.Value = canvas.Open(new DebugPanel(Run.Get<DebugOptionSet>()));
    }

    sealed class Trigger(PanelSwitch bench) : View
    {
        protected override Component Build() =>
            Layers(Layers(bench.trigger = Plate(triggerColour, round: 8).Size(14, 110)).Size(30, 120).At(0, .5f).Tap(bench.Toggle).Named("workbench")).Fill();
    }
}
