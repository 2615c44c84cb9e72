using K7;
using KXFrameWork.Reflection;
using KXProtoBuf;

namespace Accessors.Tests;

public class StructTests
{
    /// <summary>A box with two users would mix up their cells.</summary>
    [Fact]
    public void Threads_read_them_while_the_usage_begins_anew()
    {
        var accessors = new DefaultProtoBufBoost_AutoGen();
        var model = TypeModel.Create("structs");
        accessors.Do(model.Booster);
        DirectProtoBufTools.AddUserDefinedTypes(model);

        Parallel.For(0, 8, thread =>
        {
            CellInfo[] cells = [.. Enumerable.Range(0, 100).Select(one => new CellInfo { Position = new(thread, one, thread * one), IsMain = true })];
            for (var i = 0; i < 200; i++)
            {
                if (thread == 0 && i % 20 == 0)
                    accessors.ResetUsage();
                var read = (CellInfo[])model.DeepClone(cells)!;
                Assert.Equal(cells.Select(static one => one.Position), read.Select(static one => one.Position));
            }
        });

        accessors.ResetUsage();
        model.DeepClone(new CellInfo { Position = new(1, 2, 3) });
        Assert.True(accessors.IsStructPoolComplete);
    }
}
