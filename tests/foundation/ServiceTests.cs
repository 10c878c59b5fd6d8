using System.Numerics;
using Wemble.Foundation.Serialization;
using Wemble.Map;

namespace Wemble.Tests.Foundation;

public class ServiceTests
{
    [Fact]
    public void ServiceThatWasRegisteredTwiceIsFoundTwice()
    {
        using var run = new Run();
        using var here = run.Enter();
        Game.Prepare(run);
        var services = DependencyInjector.Instance!;
        Assert.Equal(2, services.GetAllDependencies<IInputService>().Length);
        Assert.Same(services.GetAllDependencies<IInputService>()[0], services.GetDependency<InputService>());
        Assert.Empty(services.GetAllDependencies<ServiceTests>());
        run.Scenes.Open("Splash");
        run.Play(.1);
        Assert.Same(services, DependencyInjector.Instance);
    }

    class Shop : IConfig;
    sealed class FestiveShop : Shop;

    [Fact]
    public void ConfigurationReplacesOnlyOneOfItsOwnType()
    {
        var configs = new ConfigProviderService();
        Shop plain = new(), newer = new();
        var festive = new FestiveShop();
        configs.RegisterConfig(plain);
        configs.RegisterConfig(festive);
        configs.RegisterConfig(newer);
        Assert.Same(newer, configs.GetConfig<Shop>());
        Assert.Same(festive, configs.GetConfig<FestiveShop>());
        configs.UnRegisterConfigsOfType<Shop>();
        Assert.Null(configs.GetConfig(typeof(IConfig)));
    }

    [Serializable]
    sealed record Kept(int Number, string? Word);

    sealed record Unmarked(int Number);

    [Theory]
    [InlineData(typeof(IJsonSerialization))]
    [InlineData(typeof(IBinarySerialization))]
    public void BothFormatsReadWhatTheyWrote(Type family)
    {
        var service = new SerializationService();
        Assert.Equal(new(7, null), service.Deserialize<Kept>(family, service.Serialize(family, new Kept(7, null))!));
        Assert.Throws<ObjectIsNotSerializable>(() => service.Serialize(family, new Unmarked(7)));
    }

    [Fact]
    public void DamagedTextThrowsInJsonAndIsNullInBinary()
    {
        var service = new SerializationService();
        Assert.Throws<DeserializeFailed>(() => service.Deserialize<Kept>(typeof(JsonDeserializer), "[1]"));
        Assert.Null(service.Deserialize<Kept>(typeof(IBinarySerialization), "no base 64"));
        Assert.Equal(default, new SerializationUtilityService().ConvertToOriginalForm<Quaternion>(null));
    }

    sealed class Purse : IDataMarshal<Purse>
    {
        public int Coins = 5;
        public string? Name { get; set; }

        static Prefs Prefs => Run.Current.Get<Prefs>();
        public string GetKey() => "PurseDataMarshal";
        public Task<Purse> BackupData() => Task.FromResult(new Purse { Coins = Prefs.Int("coins") });

        public async Task RestoreData(Purse data)
        {
            await Task.Yield();
            Prefs.Set("coins", data.Coins);
        }
    }

    sealed class Diary : IDataMarshal<Diary>
    {
        public int Day;

        public string GetKey() => "DiaryDataMarshal";
        public Task<Diary> BackupData() => Task.FromResult(new Diary { Day = 3 });
        public Task RestoreData(Diary data) => Task.CompletedTask;
    }

    [Fact]
    public void ABackupContainsEveryPartAndADamagedOneChangesNothing()
    {
        using var run = new Run();
        run.Play(async () =>
        {
            var prefs = run.Get<Prefs>();
            var manager = new DataMarshalManager(MarshallingType.Json);
            Assert.Equal("{}", await manager.BackupGameData());
            manager.Register(new Purse());
            manager.Register(new Diary());
            prefs.Set("coins", 40);
            string backup = await manager.BackupGameData();
            Assert.Equal("""{"PurseDataMarshal":{"Name":null,"Coins":40},"DiaryDataMarshal":{"Day":3}}""", backup);

            prefs.Set("coins", 1);
            await Assert.ThrowsAsync<System.Text.Json.JsonException>(() => manager.RestoreGameData(backup.Replace("3", "\"x\"")));
            Assert.Equal(1, prefs.Int("coins"));
            await manager.RestoreGameData(backup);
            Assert.Equal(40, prefs.Int("coins"));
            await manager.RestoreGameData("""{"PurseDataMarshal":{"Coins":null},"Unknown":1}""");
            Assert.Equal(5, prefs.Int("coins"));

            var binary = new DataMarshalManager(MarshallingType.Binary);
            binary.Register(new Purse());
            string bytes = await binary.BackupGameData();
            prefs.Set("coins", 1);
            await binary.RestoreGameData(bytes[..^3]);
            Assert.Equal(1, prefs.Int("coins"));
            await binary.RestoreGameData(bytes);
            Assert.Equal(5, prefs.Int("coins"));
        });
    }
}
