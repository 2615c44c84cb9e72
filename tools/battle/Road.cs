namespace BattleTool;

/// <summary>Says on which day players pass each floor of the main road, how often they win there, and whether they keep to the plan.</summary>
internal static class Road
{
    private const int Days = 90;
    private const int LongHold = 3;
    private const float Wall = 1 / 3f;
    private const int FlatLand = 10;

    /// <summary>Newcomers shall win there.</summary>
    private const int KindFloors = 7;

    /// <summary>
    /// How far the road is meant to have led after so many days. It ends with the fourth week: from there on cards grow so slowly that
    /// stronger foes would only let everybody wait before the same floor.
    /// </summary>
    private static readonly (int Day, int Floor)[] plan = [(7, 50), (14, 80), (28, 120)];

    public static int Tell(Request request)
    {
        var host = new HostContent(Path.Combine(request.Content, "Host"));
        var players = Enumerable.Range(0, request.Count).Select(i => new SteadyPlayer(host, request.Seed + i, request.Fights)).ToArray();
        Parallel.ForEach(players, player => player.Play(Days));

        Console.WriteLine("层      过关之日（最早 / 一半 / 最晚）  最久停留  胜率");
        var floors = ConfigTable.GetAll<InfiniteAreaBean>().OrderBy(area => int.Parse(area.Id!, CultureInfo.InvariantCulture))
            .SelectMany(area => area.Floors!.Select(floor => (area.ShowName, floor.Id))).ToList();
        var unbeaten = 0;
        for (var i = 0; i < floors.Count; i++)
        {
            var days = players.Where(player => player.Passed.Count > i).Select(player => player.Passed[i]).Order().ToArray();
            if (days.Length == 0)
                break;
            var held = players.Max(player => player.Held(i, Days));
            var share = (float)days.Length / players.Sum(player => player.Fights.ElementAtOrDefault(i));
            unbeaten = share == 1 && i >= KindFloors ? unbeaten + 1 : 0;
            var missing = days.Length < players.Length ? $"（{days.Length}/{players.Length} 人）" : "";
            var remark = (held > LongHold ? " ←久留" : "") + (share < Wall ? " ←难过" : "") + (unbeaten >= FlatLand ? $" ←连着 {unbeaten} 关没人输过" : "");
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"{floors[i].Id,3}  {days[0],3} / {days[days.Length / 2],3} / {days[^1],3}  {held,3} 天  {100 * share,3:0}%  {floors[i].ShowName}{missing}{remark}"));
        }
        foreach (var (day, floor) in plan)
        {
            var reached = players.Select(player => player.Passed.Count(passed => passed <= day)).Order().ToArray();
            Console.WriteLine($"第 {day,2} 天：{reached[0]} / {reached[reached.Length / 2]} / {reached[^1]} 层，计划 {floor} 层");
        }
        foreach (var player in players)
            Console.WriteLine(player.Describe());
        return 0;
    }
}
