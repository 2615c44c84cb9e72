/*
 * Writes dictionaries of mixed values to bytes along with their types, reads them back and
 * compares both sides as JSON, once with int keys and once with the same keys as text.
 */
using KXProtoBuf;

namespace KXFrameWork.ProtoBufTest;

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

    public static void TestClone<T>(Dictionary<T, object?> dict) where T : notnull
    {
        var bytes = DirectProtoBufTools.SerWithTypesAsBFP(dict, nameof(DictObjFixture));
        // The constructor takes bytes by ref and may change the variable, so nothing reads it
        // after this line.
        using var stream = new InputStreamByBufferFromPool(ref bytes);
        var json = KXJsonFacade.ToJson(DirectProtoBufTools.DeSerDictObjWithTypes<T>(stream, DorrinContext.Default));
        Mini.Info("{0}", json.IndentJsonG());
        SelfTests.Check.Equal(KXJsonFacade.ToJson(dict), json);
    }
}
