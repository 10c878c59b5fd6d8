using System.Numerics;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Tests.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Tests.Map;

public class OlderItemTests
{
    const string Seat = "PicnicSeat", Cart = "TomatoCar";

    static MapScene Open(int map = 2, int coins = 0, Action? before = null)
    {
        var scene = new MapScene(before);
        MapScene.Inventory.CurrentCoin = coins;
        MapServices.Current.Activation.SwitchMap(ScenarioMap.LastMapId = map);
        scene.Run.Play(.2);
        return scene;
    }

    static MapItemController Items => Run.Current.Root.FindBelow<MapItemController>()!;
    static BasePopup? Top => MapScene.Popups.Top;

    /// <summary>The looks of the item that are visible now.</summary>
    static string[] Shown(string key) =>
        [.. Items.GetItem(key)!.Object.FindAllBelow<DepthSortedBlock>().Where(s => s.Object.ActiveInTree)
        .Select(s => s.Object.Name).Order()];

    static Vector2 LookAt(MapScene map, string key)
    {
        var area = Items.GetItem(key)!.Object.FindAllBelow<TapArea>().First(a => a.Object.ActiveInTree);
        var place = area.Object.ToWorld(new Vector3(area.Middle.X, -area.Middle.Y, 0) / MapSpace.PixelsPerUnit);
        MetaContainer.MapCameraController!.SetCameraCenter(place);
        map.Run.Play(.1);
        return MetaContainer.MapCameraController.MapCamera.ToPixel(place);
    }

    static void Pick(MapScene map, string key, int slot)
    {
        map.Hand.Hold(LookAt(map, key), .5);
        map.Run.Play(.5);
        map.Hand.Tap($"look {slot}");
    }

    static void Tap(MapScene map, string what)
    {
        map.Hand.Tap(what);
        map.Run.Play(.6);
    }

    [Theory]
    [InlineData(.3, 0, false)]
    [InlineData(.5, 0, true)]
    [InlineData(.5, 45, false)]
    public void AHoldWithoutASwipeOpensThePicker(double seconds, float swipe, bool opens)
    {
        using var map = Open();
        var (at, touch) = (LookAt(map, Seat), map.Run.Get<Touch>());
        touch.Press(0, at);
        map.Run.Play(.2);
        touch.Move(0, at += new Vector2(swipe, 0));
        map.Run.Play(seconds - .2);
        touch.Release(0, at);
        map.Run.Play(1);
        Assert.Equal(opens, Top is ItemSelectionUiController);
        Assert.False(map.Run.Root.FindBelow<HoldRing>()!.IsShown);
    }

    [Fact]
    public void ItemsCanStillBeHeldAfterAPinchHasZoomed()
    {
        using var map = Open();
        var (camera, touch, middle) = (MetaContainer.MapCameraController!, map.Run.Get<Touch>(), LookAt(map, Seat) - new Vector2(0, 400));
        float before = camera.GetZoom();
        for (int finger = 0; finger < 2; finger++) touch.Press(finger, middle - new Vector2(finger * 200, 0));
        map.Run.Play(.1);
        touch.Move(1, middle - new Vector2(250, 0));
        map.Run.Play(.1);
        touch.Cancel();
        map.Run.Play(.5);
        Assert.Equal(before * 200 / 250, camera.GetZoom(), .01);
        Assert.True(camera.IsPinching);
        map.Hand.Hold(LookAt(map, Seat), .5);
        Assert.IsType<ItemSelectionUiController>(Top);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(2, false)]
    public void ClickOnARuinTellsThePlayerToHoldIt(int state, bool says)
    {
        using var map = Open(before: () => MapItemPrefs.Save(Seat, state));
        map.Hand.TapAt(LookAt(map, Seat));
        map.Run.Play(.5);
        Assert.Equal(says, map.Hand.Sees(LocalizationTerms.OlderItems.Hold));
    }

    [Fact]
    public void ItemWithoutAStoredStateSaysThatItCannotBeChanged()
    {
        using var map = Open();
        Assert.Equal(Enum.GetValues<MapItemKind>(), Items.All.Select(item => item.Config.Kind).Distinct().Order());
        MapItemPrefs.Clear(Seat);
        map.Hand.Hold(LookAt(map, Seat), .6);
        Assert.Null(Top);
        Assert.True(map.Hand.Sees(LocalizationTerms.Meta.NotSelectable));
        map.Run.Play(1.5);
        Assert.False(map.Hand.Sees(LocalizationTerms.Meta.NotSelectable));
    }

    [Theory]
    [InlineData(MapCameraController.NearestSize, 0, 1730)]
    [InlineData(MapCameraController.FarthestSize, 0, 1730)]
    [InlineData(MapCameraController.NearestSize, 7, 1649)]  // the icons need a second column
    public void HintDoesNotCoverTheIconsBesideIt(float zoom, int moreIcons, float placeOfIcons)
    {
        using var map = Open(map: 1, before: () =>
        {
            var icons = Run.Current.Get<MapSockets>().StartIcons;  // in Persian, these stand on the right
            for (int i = 0; i < moreIcons; i++) icons.Add(FeaturesType.Map, () => Part("icon", new MapIcon("map-pot", () => { })));
        });
        MetaContainer.MapCameraController!.SetSize(zoom);
        Items.Picking.ShowToast("A hint with a text that needs the whole width", new(1580, 600));
        map.Run.Play(.6);
        var body = map.Run.Root.FindBelow<BubbleDialogItem>()!.Object.FindBelow<Sprite>()!;
        var rightEdge = body.Object.ToWorld(new(body.Size!.Value.X / 2, 0, 0));
        Assert.Equal(placeOfIcons, MetaContainer.MapCameraController.MapCamera.ToPixel(rightEdge).X, 5f);
    }

    [Theory]
    [InlineData(Seat, 1, 200, null, 0, "PicnicSeat/2")]
    [InlineData(Seat, 1, 199, null, 199, "PicnicSeat/1")]
    [InlineData(Seat, 3, 100, "[0,0,70]", 30, "PicnicSeat/4")]
    [InlineData("JettyLamps", 2, 900, null, 500, "JettyLamps.1/3", "JettyLamps.2/3")]
    [InlineData("PicnicFire", 2, 400, null, 0, "PicnicFire/1", "PicnicFire/2", "PicnicFire/3")]
    public void LookCostsThePriceThatIsShownAndOnlyOnce(string item, int slot, int coins, string? remotePrices, int left,
        params string[] shown)
    {
        using var map = Open(coins: coins);
        if (remotePrices != null) ABTestRepository.MapItemPrice(item).Save(remotePrices);
        Pick(map, item, slot);
        Assert.True(left == coins || map.Hand.Sees(Kit.Digits(coins - left)));
        Tap(map, "confirm");
        Assert.Equal((left, left == coins), (MapScene.Inventory.CurrentCoin, Top is ShopBundlePopup));
        Assert.Equal(shown, Shown(item));
        map.Open();
        Assert.Equal(shown, Shown(item));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(2, false)]
    public void OnlyTheFirstChosenLookAppearsWithAnAnimation(int storedLook, bool arrives)
    {
        using var map = Open(coins: 200, before: () => MapItemPrefs.Save(Seat, storedLook));
        var seat = Items.GetItem(Seat)!;
        seat.ChangeState(1);
        map.Run.Play(1);
        seat.SaveState();
        Assert.Equal(arrives, seat.Object.FindAllBelow<DepthSortedBlock>().Any(block => block.Object.Children[0].IsMoving()));
    }

    [Fact]
    public void CancellingAndKeepingTheStoredLookAreFree()
    {
        using var map = Open(coins: 900, before: () => MapItemPrefs.Save(Seat, 2));
        int Loaded() => Items.GetItem(Seat)!.Object.FindAllBelow<DepthSortedBlock>().Count();
        Assert.Equal(1, Loaded());
        Pick(map, Seat, 3);
        Assert.Equal(["PicnicSeat/4"], Shown(Seat));
        map.Hand.Key(EditKey.Back);
        map.Run.Play(2);
        Assert.Equal((null, 1), (Top, Loaded()));

        Pick(map, Seat, 2);
        Tap(map, "confirm");
        Assert.Equal(["PicnicSeat/3"], Shown(Seat));
        Assert.Equal(900, MapScene.Inventory.CurrentCoin);
    }

    [Fact]
    public void TouchingAnotherItemMovesThePickerAndRestoresTheFirstItem()
    {
        using var map = Open();
        Pick(map, Seat, 3);
        map.Run.Play(1.5);
        map.Hand.TapAt(LookAt(map, "PicnicSamovar"));
        map.Run.Play(.5);
        Tap(map, "look 1");
        Assert.Equal(["PicnicSeat/1", "PicnicSamovar/2"], [.. Shown(Seat), .. Shown("PicnicSamovar")]);
    }

    [Fact]
    public void SweptLeavesStayAway()
    {
        using var map = Open();
        map.Hand.TapAt(LookAt(map, "PicnicLeaves"));
        map.Run.Play(2.1);
        Assert.Empty(Shown("PicnicLeaves"));
        map.Open();
        Assert.Empty(Shown("PicnicLeaves"));
    }

    [Fact]
    public void StoredStateOfAnOlderCharacterIsRestored()
    {
        using var map = Open();
        CharacterMoveController Hazelnut() => Items.Characters.FindCharacterWithType(CharactersEnum.Ali)!;
        var home = Hazelnut().Position;
        map.Until("the guest has strolled and was stored", () => new CharacterPrefs("Ali") is { HasPosition: true } stored
            && stored.Position != home);

        var (boy, place) = (Hazelnut(), MapSpace.ToWorld(3, 4));
        boy.FastFinishWalk(place, new(0, -45, 0));
        boy.BlendAnimation("sad");
        boy.IsShown = false;
        Items.Characters.SaveAllCharacterState();
        var load = map.Run.Scenes.Open("Meta");
        map.Until("the guest is back", () => load.IsDone && Hazelnut() != null);
        Assert.Equal((false, place, Facing.Left), (Hazelnut().IsShown, Hazelnut().Position, Hazelnut().Rotation));
        Assert.Equal("sad", Hazelnut().Object.FindBelow<Puppet>()!.CurrentAnimation(EngineSkeletonService.Track)!.Name);
    }

    [Fact]
    public void StrollingCharacterWalksOnTheSurfaceOfARisingPath()
    {
        using var map = Open();
        var puppet = Items.Characters.FindCharacterWithType(CharactersEnum.Niyazi)!.Object.FindBelow<Puppet>()!;
        map.Until("the feet follow the path", () => puppet.CurrentAnimation(WalkingPuppet.SlopeTrack)?.Name == "uphill");
    }

    [Fact]
    public void EffectStartsAfterItsDelayAndEndsWithItsAnimation()
    {
        using var map = Open();
        var boy = Items.Characters.FindCharacterWithType(CharactersEnum.Ali)!;
        var burst = new SceneObject("effect", boy.Object) { Active = false }.Add(new Burst("restored"));
        boy.Effects.Add(("sad", burst, .3));
        boy.BlendAnimation("sad");
        map.Run.Play(.2);
        Assert.False(burst.Object.Active);
        map.Run.Play(.2);
        Assert.True(burst.Object.Active && !burst.IsOver);
        boy.BlendAnimation(CharacterMoveController.Idle);
        Assert.False(burst.Object.Active);
    }

    [Fact]
    public void ClaimedStateAddsTheDecorateButtonWithItsLessonAndChoice()
    {
        using var map = Open(map: 1);
        Assert.False(map.Hand.TryTap("decorate"));
        EventMapItemPrefs.IsTutorialShown = false;
        EventMapItemPrefs.ClaimState(Cart, 1);
        map.Until("the lesson shows", () => Spotlight.Shown != null);
        map.Run.Play(.5);
        map.Hand.TapAt(Spotlight.Shown!.PlaceToClick);
        map.Run.Play(.35);
        var camera = MetaContainer.MapCameraController!;
        Assert.Equal((new(-88.9f, 79.1f, -105.3f), 6.88f), (camera.Position, camera.GetZoom()));

        map.Run.Play(.5);
        var sign = Items.GetItem(Cart)!.Object.FindAllBelow<Sprite>().Single(sprite => sprite.Object.Name == "change");
        float top = (sign.Picture!.Anchor.Y - 8) / MapSpace.PixelsPerUnit;
        map.Hand.TapAt(camera.MapCamera.ToPixel(sign.Object.ToWorld(new(0, top, 0))));
        map.Run.Play(.6);
        Assert.False(map.Hand.TryTap("confirm"));
        Tap(map, "look 2");
        Assert.Equal(["TomatoCar/1"], Shown(Cart));
        Tap(map, "look 3");
        Assert.Empty(Shown(Cart));
        Assert.False(map.Hand.TryTap("confirm"));  // this look isn't won yet
        Tap(map, "look 2");
        Tap(map, "confirm");
        Assert.True(Top is DecorateCanvasBehavior { ItemsCanDecorate: true });
        Tap(map, "return");
        map.Run.Play(1);
        Assert.Equal((1, null, null), (MapItemPrefs.StateOf(Cart), Top, Spotlight.Shown));
        map.Hand.Hold(LookAt(map, Cart), .6);
        Assert.True(map.Hand.Sees(LocalizationTerms.Meta.NotSelectable));

        MapServices.Current.Activation.SwitchMap(2);
        map.Run.Play(.1);
        Assert.False(map.Hand.TryTap("decorate"));
    }

    [Fact]
    public void DecorationSignsAreHiddenWhileAnotherDialogIsOpen()
    {
        using var map = Open(map: 1, before: () => EventMapItemPrefs.ClaimState(Cart, 1));
        EventMapItemPrefs.IsTutorialShown = true;
        map.Hand.Tap("decorate");
        map.Run.Step();
        MapScene.Popups.ShowDialog<SettingPopup2>(SettingPopup2.Path);  // before the signs appear
        map.Run.Play(1);
        bool HasSign() => Items.GetItem(Cart)!.Object.FindAllBelow<Sprite>().Any(sprite => sprite.Object.Name == "change");
        Assert.Equal((true, false), (Top is SettingPopup2, HasSign()));
        map.Hand.Key(EditKey.Back);
        map.Run.Play(1);
        Assert.True(HasSign());
    }
}
