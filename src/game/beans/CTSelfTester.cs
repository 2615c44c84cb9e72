using RV58.Bean;

namespace K7.Shared;

/// <summary>Tells the log whether the tables can be used, right after they were loaded.</summary>
public static class CTSelfTester
{
    /// <returns>What the log says of tables that are good, or that are empty; else "NA".</returns>
    public static string Do()
    {
        if (ConfigTable.Status != LoadStatus.OK)
            return Fail("配置表自测失败", "配置表自测失败");
        // Rows that are made only on demand have no index of those within others.
        if (ConfigTable.Instance.BeanHolderTrump is not null)
            return Fail("配置表自测失败：InfiniteFloorBean没有索引");
        var report = "";
        ConfigTable.Instance.VisitValues(tables => report = Check(tables));
        return report;
    }

    private static string Check(Dictionary<Type, Dictionary<string, BaseBean>> tables)
    {
        var count = tables.Values.Sum(static rows => rows.Count);
        if (count == 0)
            return Fail("配置表自测失败", "配置表自测失败");
        if (!tables.TryGetValue(typeof(InfiniteFloorBean), out var floors))
            return Fail("配置表自测失败：InfiniteFloorBean没有索引");
        if (floors.Count == 0)
            return Fail("配置表自测失败：InfiniteFloorBean内容为空");
        var report = "√√√√√√√√√√√√√√√√ 配置表自测通过[{0} {1}] √√√√√√√√√√√√√√√√".f(tables.Count, count);
        DefaultLogger.PlugIn.Success(report);
        return report;
    }

    private static string Fail(string problem, string report = "NA")
    {
        DefaultLogger.PlugIn.Error(problem);
        return report;
    }
}
