namespace BattleTool;

/// <summary>Says on which day players pass each floor of the main road, and how long it holds them.</summary>
internal static class Road
{
    private const int Days = 90;
    private const int LongHold = 3;

    public static int Tell(Request request)
    {
        Solo<INJson, NJsonImpl>.Bind();
        Solo<IDorrin>.Bind(DorrinContext.Default);
        DorrinContext.Default.AddAssemblies("GameData", typeof(GameData).Assembly);
        var host = new HostContent(Path.Combine(request.Content, "Host"));
        var players = Enumerable.Range(0, request.Count).Select(i => new SteadyPlayer(host, request.Seed + i)).ToArray();
        Parallel.ForEach(players, player => player.Play(Days));

        Console.WriteLine("层      过关之日（最早 / 一半 / 最晚）  最久停留");
        var floors = ConfigTable.GetAll<InfiniteAreaBean>().OrderBy(area => int.Parse(area.Id!, CultureInfo.InvariantCulture))
            .SelectMany(area => area.Floors!.Select(floor => (area.ShowName, floor.Id))).ToList();
        for (var i = 0; i < floors.Count; i++)
        {
            var days = players.Where(player => player.Passed.Count > i).Select(player => player.Passed[i]).Order().ToArray();
            if (days.Length == 0)
                break;
            var held = players.Max(player => player.Held(i, Days));
            var missing = days.Length < players.Length ? $"（{days.Length}/{players.Length} 人）" : "";
            Console.WriteLine($"{floors[i].Id,3}  {days[0],3} / {days[days.Length / 2],3} / {days[^1],3}  {held,3} 天{(held > LongHold ? " ←" : "")}  {floors[i].ShowName}{missing}");
        }
        foreach (var player in players)
            Console.WriteLine(player.Describe());
        return 0;
    }
}
