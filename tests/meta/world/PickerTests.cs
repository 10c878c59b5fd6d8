using System.Numerics;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Tests.Meta.TownScene;

namespace Wemble.Tests.Meta;

public class PickerTests
{
    static SelectionPopup? Picker => MapScene.Popups.Top as SelectionPopup;

    static void Hold(MapScene map, string element)
    {
        map.Hand.Hold(PixelOf(element), .9);
        map.Run.Play(1.7);
    }

    [Fact]
    public void ConfirmedLookIsKeptForTheWholeGroupButATriedOneIsNot()
    {
        using var map = new MapScene();
        map.Restore("Lamps.1");
        Hold(map, "Lamps.1");
        map.Hand.Tap("look 3");
        Assert.Equal(4, LookOf("Lamps.2"));
        map.Hand.Key(EditKey.Back);
        map.Run.Play(.5);
        Assert.Equal((2, 2, null), (LookOf("Lamps.1"), LookOf("Lamps.2"), Picker));

        Hold(map, "Lamps.1");
        map.Hand.Key(TranslationUtil.IsRTL() ? EditKey.Left : EditKey.Right);
        map.Hand.Key(EditKey.Enter);
        map.Run.Play(.5);
        Assert.Equal((0, null), (TownScene.Camera.BlockedUserCameraMovement, Picker));
        map.Open();
        Assert.Equal((3, 3), (LookOf("Lamps.1"), LookOf("Lamps.2")));
    }

    [Fact]
    public void TouchingAnotherElementMovesThePickerAndRestoresTheFirstElement()
    {
        using var map = new MapScene();
        map.Restore("Fountain", "Lamps.1");
        Hold(map, "Fountain");
        map.Hand.Tap("look 2");
        map.Hand.TapAt(PixelOf("Lamps.1"));
        map.Run.Play(.3);
        Assert.Equal(("Lamps.1", 2), (Picker!.Element, LookOf("Fountain")));
    }

    [Fact]
    public void PickerDoesNotOpenForARuinAShortHoldOrADrag()
    {
        using var map = new MapScene();
        map.Hand.Hold(TownScene.Camera.MapCamera.ToPixel(MapSpace.ToWorld(0, 0)), 1);
        map.Restore("Fountain");
        map.Hand.Hold(PixelOf("Fountain"), .5);
        map.Run.Play(.2);
        var (touch, at) = (map.Run.Get<Touch>(), PixelOf("Fountain"));
        touch.Press(0, at);
        map.Run.Play(.1);
        touch.Move(0, at + new Vector2(40, 0));
        map.Run.Play(1.5);
        Assert.Equal((0, null), (TownScene.Camera.BlockedUserCameraMovement, Picker));
    }

    [Fact]
    public void PickerCannotBeCancelledInAScene()
    {
        using var map = new MapScene();
        int confirmed = 0;
        var before = TownScene.Camera.Position;
        var picker = MapScene.Popups.ShowDialog<SelectionPopup>(SelectionPopup.Path);
        picker.IsCalledFromScenario();
        picker.DisableCancelButton();
        picker.SetOnConfirm(() => confirmed++);
        picker.Config("Gate");
        map.Run.Play(.5);
        map.Hand.Key(EditKey.Back);
        Assert.False(map.Hand.TryTap("cancel"));
        map.Hand.Tap("confirm");
        map.Run.Play(.5);
        Assert.Equal((1, 2, before), (confirmed, LookOf("Gate"), TownScene.Camera.Position));
    }

    [Fact]
    public void PreviewOfAnOlderItemStoresNothingAndRestoresTheCamera()
    {
        using var map = new MapScene();
        var (before, stored, finished) = (TownScene.Camera.Position, MapItemPrefs.StateOf("TomatoCar"), 0);
        MapScene.Popups.ShowDialog<PreviewPopup>(PreviewPopup.Path)
            .SetConfig(new() { MapItemConfig = "TomatoCar", EndStateIndex = 2 }, () => finished++);
        map.Run.Play(2);
        Assert.NotEqual(before, TownScene.Camera.Position);
        map.Hand.Key(EditKey.Back);
        map.Run.Play(2);
        Assert.Equal((before, stored, 1), (TownScene.Camera.Position, MapItemPrefs.StateOf("TomatoCar"), finished));
    }

    [Fact]
    public void EachElementHasThreeLooksWithNames()
    {
        using var map = new MapScene();
        foreach (var row in Elements.Config<SelectionRepository>().mapElementToSelectionConfigsPairs)
        {
            MapScene.Popups.ShowDialog<SelectionPopup>(SelectionPopup.Path).Config(row.mapElementConfig);
            map.Run.Step();
            Assert.Equal(3, Picker!.Object.FindBelow<LookBar>()!.Looks.Count(look => look.Name != ""
                && !look.Name.Contains('/', StringComparison.Ordinal)));
            MapScene.Popups.RemoveAllDialogs();
            map.Run.Step();
        }
    }
}
