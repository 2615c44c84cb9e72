/*
 * Checks that messages survive a trip through Protocol Buffers. ProtoBufSelfTest builds one nested
 * message, sends it through JSON if asked and then through bytes, read once as the base type and
 * once as its own, and lets AssertRight judge each copy. TestMain writes two derived messages as
 * their base and expects the derived type back. DictObjFixture does the round trip for
 * dictionaries of mixed values.
 */
using KXFrameWork.DTO.PBTest;
using MLib.Files;

namespace KXFrameWork.ProtoBufTest;

/// <summary>A message with empty parts comes back as it went: as JSON, by the name of its base, and by its own.</summary>
public static class ProtoBufSelfTest
{
    private const string Failure = "ProtoBuf自测失败";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("ProtoBuf");

    /// <summary>Twice: the second time everything is known.</summary>
    public static void Do(bool useJson = true)
    {
        for (var i = 0; i < 2; i++)
        {
            using var watch = ExeTimerS.Get();
            DoInner(useJson, firstTime: i == 0);
            logger.Info("ProtoBuf自测{0}结束, 耗时 {1} ✓✓✓", i, watch);
        }
    }

    public static void DoInner(bool useJson, bool firstTime)
    {
        var message = new RankRoomSyncMessage
        {
            player1 = new()
            {
                userKey = "userkey1", banRole = "banrole1", pickRole = "pickrole1",
                pickRoleInfo =
                [
                    new() { name = "name1", head = "head1", forceNum = 1, spXinhun = "spxinhun1" },
                    new() { name = "name2", head = "head2", forceNum = 2, spXinhun = "spxinhun2" },
                    new(),
                ],
                zhujueInfo = new() { name = "zhujue1", head = "zhujuehead", forceNum = 100, spXinhun = "zhujuespxinhun" },
            },
            player2 = new(),
        };
        // Stays null without useJson; AssertRight then skips the text comparison and checks single
        // members only.
        var json = useJson ? KXJsonFacade.ToJson(message) : null;
        if (json is not null)
        {
            if (firstTime)
                Mini.EatException(() => Keep(json));
            AssertRight(KXJsonFacade.FromJson<RankRoomSyncMessage>(json), json);
        }
        var bytes = DirectProtoBufTools.Serialize(message);
        // If the bytes come back as something other than a RankRoomSyncMessage, the cast gives
        // null, and AssertRight reports that as a failed check.
        AssertRight(DirectProtoBufTools.Deserialize<RankV2Message>(bytes) as RankRoomSyncMessage, json);
        AssertRight(DirectProtoBufTools.Deserialize<RankRoomSyncMessage>(bytes), json);
    }

    private static void Keep(string json)
    {
        var file = PlatformAware.InTemp("_RankRoomSyncMessage.json");
        json.SaveToFile(file);
        logger.Info("PB.Json测试文件存储到了 [{0}]", file);
    }

    public static void AssertRight(RankRoomSyncMessage? messge, string? json)
    {
        var (first, second) = (messge?.player1, messge?.player2);
        Assert(json is null || KXJsonFacade.ToJson(messge) == json, "json");
        Assert(first is { userKey: "userkey1", pickRoleInfo.Count: 3 }, "pickRoleInfo.Count");
        Assert(first.pickRoleInfo[0] is { name: "name1", forceNum: 1 }, "pickRoleInfo[0]");
        // The third entry was sent with nothing set. It must still count as an entry, and its
        // members must read null and 0.
        Assert(first.pickRoleInfo[2] is { name: null, forceNum: 0 }, "pickRoleInfo[2]");
        Assert(first.zhujueInfo is { name: "zhujue1", forceNum: 100 }, "zhujueInfo");
        // An empty player2 must come back as an object without content; if player2 itself were
        // null, the pattern wouldn't match.
        Assert(second is { userKey: null, pickRoleInfo: null, zhujueInfo: null }, "player2");
    }

    /// <summary>
    /// Must throw on false: the attribute lets AssertRight read first.pickRoleInfo without a null
    /// check once the count has been asserted.
    /// </summary>
    private static void Assert([System.Diagnostics.CodeAnalysis.DoesNotReturnIf(false)] bool x, string msg)
    {
        if (!x)
            throw new AssertException(Failure + " [" + msg + "]");
    }
}

/// <summary>Who reads a message as its base gets the whole of it.</summary>
public static class TestMain
{
    public static void Do()
    {
        Check(new MWSMsgUseMedecine { DeltaHp = 1, DeltaMp = 2, DeltaNuqi = 3, Msg = "abc" });
        Check(new MWSMsgRegister { Uid = 11, Msg = "bcd", Token = "qinglan" });
    }

    private static void Check(MWServerMsgBase message)
    {
        var stream = new MemoryStream();
        // The parameter is declared as the base, so the type argument is inferred as
        // MWServerMsgBase, the same type that is used for reading.
        Serializer.Serialize(stream, message);
        // Writing leaves the position at the end; without the rewind the reader would find no
        // bytes.
        stream.Position = 0;
        var copy = Serializer.Deserialize<MWServerMsgBase>(stream);
        // A copy that is only the plain base, or null, fails here before the JSON is compared.
        SelfTests.Check.Equal(message.GetType(), copy?.GetType());
        SelfTests.Check.Equal(KXJsonFacade.ToJson(message), KXJsonFacade.ToJson(copy));
    }
}

/// <summary>A dictionary of anything comes back with the types that it was written with.</summary>
public static class DictObjFixture
{
    public static void Do()
    {
        var dict = new Dictionary<int, object?>
        {
            [11] = 1, [22] = null, [33] = "name", [44] = new DemoTypeTestOnly { Id = 1, Buffer = [1, 2, 3], Info = "info" }, [55] = null,
        };
        TestClone(dict);
        TestClone(dict.ToDictionary(static one => one.Key.ToStringG(), static one => one.Value));
    }

    /// <summary>
    /// The key type is passed on to the reader; Do calls this with int keys and then with the same
    /// keys as text.
    /// </summary>
    public static void TestClone<T>(Dictionary<T, object?> dict) where T : notnull
    {
        var bytes = DirectProtoBufTools.SerWithTypesAsBFP(dict, nameof(DictObjFixture));
        using var stream = new InputStreamByBufferFromPool(ref bytes);
        var json = KXJsonFacade.ToJson(DirectProtoBufTools.DeSerDictObjWithTypes<T>(stream, DorrinContext.Default));
        Mini.Info("{0}", json.IndentJsonG());
        SelfTests.Check.Equal(KXJsonFacade.ToJson(dict), json);
    }
}
