using RV58.Roguelike;

namespace GameDataTests;

/// <summary>Players and their journeys come back as they were saved.</summary>
public sealed class SaveTests
{
    private readonly GameData data = GameRows.NewPlayer();

    [Fact]
    public void A_player_is_the_same_after_loading()
    {
        (data.Name, data.Level, data.Money) = ("阿青", 3, 500);
        data.AddHero("shi_pan");
        data.AddGameCard("shi_pan", 2);
        data.SetDeckRoleCards(0, ["shi_pan"]);
        var piece = new EquipmentInstance(data.Domain) { UUID = "a", Star = 3, TaozhuangBeanID = "guiyan", MainTrigger = new(data.Domain, false, "hp", "3") };
        piece.SubTriggers.Add(new(data.Domain, false, "hp_p", ".5"));
        data.Equipments.Add(piece);
        (data.Heroes[0].Weapon, piece.Owner) = (piece, data.Heroes[0]);
        data.KeyValues["a"] = "b";

        var loaded = SPojoDomain<GameData>.CreateSkyClient(SPojoContextCurrent.I, "NA").LoadRoot(data.SaveStr())!;
        Assert.Equal(QuillJSONV2Facade.ToJsonByV2(data.Save(), sort: true), QuillJSONV2Facade.ToJsonByV2(loaded.Save(), sort: true));
        Assert.Same(loaded.Equipments[0], loaded.Heroes[0].Weapon);
        Assert.Same(loaded.Heroes[0], loaded.Equipments[0].Owner);
        Assert.Equal(0.5, loaded.Equipments[0].SubTriggers[0].GetParamDouble(0));
        Assert.Equal(["shi_pan"], loaded.GetDeckRoleCards(0));
    }

    [Fact]
    public void A_journey_goes_on_where_it_was_left()
    {
        data.Level = 2;
        var run = FakeRoguelikeRuntimeData.Init("yuchi", data)!;
        // Players of the second level have two percent more than the record gives.
        var health = (int)(int.Parse(ConfigTable.Get<RecordBean>("yuchi")!.defaulthp!, System.Globalization.CultureInfo.InvariantCulture) * 1.02);
        Assert.Equal((1, health, health, 1f), (run.Round, run.CurHealth, run.MaxHealth, run.shopDiscount));
        run.Round = 4;
        run.MapEvents.Add(new("wild", 3, 4, 2, 0));
        run.Items.Add(RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance(ConfigTable.GetAll<RoguelikeShopItemBean>().First(), 2));
        run.RoleCustomParameter["shi_pan"] = ["a#1"];

        data.RogueLikeRuntimeJson["yuchi"] = KXJsonFacade.ToJson(run);
        var later = FakeRoguelikeRuntimeData.Init("yuchi", data)!;
        Assert.Equal(KXJsonFacade.ToJson(run), KXJsonFacade.ToJson(later));
        Assert.Equal((4, "wild", 2, "a#1"), (later.Round, later.MapEvents[0].CurEventKey, later.Items[0].Level, later.RoleCustomParameter["shi_pan"][0]));
        Assert.StartsWith($$"""{"CurRecordKey":"yuchi","Round":4,"CurMoney":0,"CurHealth":{{health}},""", KXJsonFacade.ToJson(run));
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("""{"Round":""")]
    public void A_damaged_journey_begins_anew(string saved)
    {
        data.RogueLikeRuntimeJson["yuchi"] = saved;
        Assert.Equal(1, FakeRoguelikeRuntimeData.Init("yuchi", data)!.Round);
        Assert.Null(FakeRoguelikeRuntimeData.Init("nowhere", data));
    }

    [Fact]
    public void Things_on_journeys_know_their_level()
    {
        foreach (var row in ConfigTable.GetAll<RoguelikeShopItemBean>())
        {
            var item = RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance(row, 3);
            Assert.DoesNotContain("level", item.Desc + string.Concat(item.Trigger.Select(trigger => trigger.ArgvsString)));
            Assert.DoesNotContain("[&", item.Desc);
            Assert.Equal(row.trigger.Length, item.Trigger.Length);
        }
    }
}
