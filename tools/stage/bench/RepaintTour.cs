using System.Numerics;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Goes through all situations in which a cell of the screen might wrongly not be repainted. The caller draws the frames and checks them.
/// </summary>
static class RepaintTour
{
    /// <summary>
    /// Prepares one stretch of the tour after the other. The caller must play each for the given seconds before it asks for the next.
    /// </summary>
    public static IEnumerable<(string Name, double Seconds)> Stretches(Run run)
    {
        var screen = run.Get<Screen>();
        var size = screen.Size;
        Sights.OpenLevel(run, Sights.PinwheelLevel);
        yield return ("a level comes", 4);
        Sights.TapPinwheels(run);
        yield return ("two pinwheels", 5);
        CoreContainer.LevelExit!.QuiteLevel();
        yield return ("a dialog opens", 1);
        run.Get<Localization>().Language = run.Get<Reading>().RightToLeft ? Localization.WembleEnglish : Localization.WemblePersian;
        yield return ("another language", .3);
        new Hand(run).Key(EditKey.Back);
        yield return ("the dialog closes", 1);
        screen.Resize(size - new Vector2(101, 13));
        yield return ("a smaller window", .3);
        screen.Resize(size);
        CoreContainer.BotAgent!.StartRunning();
        yield return ("the bot plays", 6);

        Sights.OpenTown(run);
        yield return ("the town comes", 2);
        var roamer = Sights.ControlTownCamera(run, Meta.MapCameraController.UsualSize, movesCamera: true);
        yield return ("a drag", 1.5);
        roamer.MovesCamera = false;
        roamer.Zooms = true;
        yield return ("a zoom", .5);
        roamer.Zooms = false;
        yield return ("the zoom's end", .3);
        var veil = new SceneObject("night", run.Scenes.RootOf("Meta")!).Add(new Shade { Layer = 1, Alpha = 0 });
        veil.Object.Animate(0, 1, .3, share => veil.Alpha = (float)share);
        yield return ("dusk", .5);
        roamer.MovesCamera = true;
        yield return ("a drag by night", .5);
        veil.Holes.Add((new(-200, -150, 200, 150), 60));
        yield return ("a hole in the veil", .5);
        veil.Object.Destroy();
        roamer.MovesCamera = false;
        var light = new SceneObject("light", roamer.Object) { Position = new(0, 0, 1), Scale = new(4, 4, 1) };
        light.Add(new Sprite(run.Get<Pictures>().Of("win-rays")) { Layer = 2 });
        light.Animate(0, 90, 1, angle => light.Angle = (float)angle);
        yield return ("light turns over the town", 1);
        light.Destroy();
        ShopActs.ScrollAllItems(run);
        yield return ("a shop hides the town and is scrolled", 1);
        MainContainer.PopupManager.RemoveAllDialogs();
        yield return ("the town is back", .5);
        run.Scenes.Open("gallery");
        yield return ("lists and panels", 1);
    }
}
