namespace BattleTool;

/// <summary>
/// Plays alone, each morning and each evening: takes what the day gives, spends it on the cards that fight, and goes on along the main
/// road until his time is over, or he loses. He leaves out the arena, journeys and stories, and wears equipment as he found it.
/// Every second one keeps to the heroes with whom he began.
/// </summary>
internal sealed class SteadyPlayer
{
    private const float Patience = 600;
    private const int PrayerPrice = 300;
    private static readonly DateTime arrival = new(2026, 1, 5, 19, 0, 0, DateTimeKind.Utc);

    private readonly HostContent host;
    private readonly int fightsADay;
    private readonly bool isFaithful;
    private readonly Grants grants;
    private readonly Random random;
    private readonly GameData data = SPojoDomain<GameData>.CreateSkyServer(SPojoContextCurrent.I, "NA").CreateRoot();
    private readonly HashSet<int> levelRewards = [];
    private readonly HashSet<string> lostFields = [];

    /// <param name="fightsADay">On the main road, half of them each time that he comes.</param>
    public SteadyPlayer(HostContent host, int seed, int fightsADay)
    {
        (this.host, this.fightsADay, isFaithful) = (host, fightsADay, seed % 2 == 1);
        random = new(seed);
        grants = new(random);
        NewPlayer.Fill(data, 1, "阿青", 0, grants, arrival);
    }

    /// <summary>The day on which each floor was passed, from 1 on, in their order.</summary>
    public List<int> Passed { get; } = [];

    /// <summary>How often he fought on each floor.</summary>
    public List<int> Fights { get; } = [];

    /// <summary>The days that he stood before a floor, counted from 0. Who stands there still does so until today.</summary>
    public int Held(int floor, int today) =>
        floor > Passed.Count ? 0 : (floor < Passed.Count ? Passed[floor] : today) - (floor == 0 ? 1 : Passed[floor - 1]);

    public void Play(int days)
    {
        for (var day = 1; day <= days && MainRoad.Next(data) is not null; day++)
        {
            if (day > 1)
            {
                Come(arrival.AddDays(day - 1).AddHours(-12));
                Travel(day);
            }
            Come(arrival.AddDays(day - 1));
            Receive(day);
            Grow();
            Buy(day);
            WinFields();
            Travel(day);
        }
    }

    public string Describe()
    {
        return $"第 {Passed.Count} 层，{data.Level} 级，余 {data.Money} 金钱：{Levels(Heroes())}；{Levels(Skills())}";

        string Levels(IEnumerable<string> cards) => string.Join("、", cards.Select(key => Gamecard.GetCard(key)!.showname + Level(key)));
    }

    private void Come(DateTime now)
    {
        Calendar.Refresh(data, now);
        MainRoad.Settle(data, Calendar.Hour(now));
        data.Gain(Purse.Money, data.InfiniteIdleMoney);
        data.InfiniteIdleMoney = 0;
        data.AddDailyFlag(DailyTaskNode.GATHER_MONEY, 1);
    }

    private void Receive(int day)
    {
        grants.Give(data, host.CheckIns[(day - 1) % host.CheckIns.Count].Bonus);
        var due = day switch { 1 => "首次进谷", 4 => "进谷满三日", 8 => "进谷满七日", _ => "" };
        foreach (var letter in host.Letters.Where(letter => letter.when == due))
            grants.Give(data, letter.Bonus);
    }

    /// <summary>With the money that levels leave: cards that fight, and tickets.</summary>
    private void Buy(int day)
    {
        var wanted = Heroes().Concat(Skills()).Append(Purse.ChallengeTicket).ToHashSet();
        foreach (var item in host.Shop(HostContent.MainShop))
        {
            if (item.Currency != Purse.Money || !wanted.Contains(item.ItemKey!) || item.RefreshType == "周" && day % 7 != 1)
                continue;
            var most = item.IsLimit() ? item.LimitValue : int.MaxValue;
            for (var count = 0; count < most && data.TryPay(Purse.Money, item.Price); count++)
                grants.Give(data, item.BonusDeliver);
        }
    }

    /// <summary>Spends the day's tickets: on cards and equipment in turn, each at the best place where he wins.</summary>
    private void WinFields()
    {
        lostFields.Clear();
        for (var turn = 0; data.ChallengeTicket > 0; turn++)
        {
            var fields = ConfigTable.GetAll<FarmFieldBean>()
                .Where(field => data.IsFarmOpen(field.id!) && field.ticketcount <= data.ChallengeTicket && field.type is 1 or 3 && !lostFields.Contains(field.id!))
                .OrderBy(field => field.type == 1 == (turn % 2 == 1) ? 0 : 1).ThenByDescending(field => field.EnemyCardLevel).ToList();
            if (fields.Count == 0)
                break;
            var chosen = fields[0];
            if (!Wins($"FarmField:{chosen.id}"))
            {
                lostFields.Add(chosen.id!);
                continue;
            }
            data.TryPay(Purse.ChallengeTicket, chosen.ticketcount);
            grants.Give(data, chosen.bonus);
            if (!data.FirstPassFarmBoss.Contains(chosen.id!))
            {
                data.FirstPassFarmBoss.Add(chosen.id!);
                grants.Give(data, chosen.firstbonus);
            }
            data.AddDailyFlag(DailyTaskNode.WIN_BOSS, 1);
        }
        foreach (var task in host.DailyTasks.Where(task => task.IsCompleted(data.DailyFlags)))
            grants.Give(data, task.Bonus);
    }

    /// <summary>A floor that has beaten him waits until he comes again.</summary>
    private void Travel(int day)
    {
        for (var fight = 0; fight < (fightsADay + 1) / 2 && MainRoad.Next(data) is { } floor; fight++)
        {
            Grow();
            if (Fights.Count == Passed.Count)
                Fights.Add(0);
            Fights[^1]++;
            if (!Wins($"InfiniteTower:{floor.Id}"))
                break;
            MainRoad.Pass(data, floor, grants);
            Passed.Add(day);
        }
    }

    private void Grow()
    {
        while (data.TryPay(Purse.Gold, PrayerPrice))
            data.Gain(Purse.Prayer, 1);
        while (data.TryPay(Purse.Prayer, 1))
            foreach (var card in Prayer.Draw(data, random))
                Cards.Add(data, card, 1);
        while (Heroes().Concat(Skills()).Where(data.CanLevelUp).MinBy(Level) is { } card)
            Cards.LevelUp(data, card);
        foreach (var node in host.LevelRewards.Where(node => node.PlayerLevel <= data.Level && levelRewards.Add(node.PlayerLevel)))
            grants.Give(data, node.Bonus);
        Dress();
        data.SetDeckRoleCards(0, [.. Heroes()]);
        data.SetDeckSkillCards(0, [.. Skills()]);
    }

    /// <summary>The best pieces for those who fight; the others give theirs back.</summary>
    private void Dress()
    {
        foreach (var piece in data.Equipments)
            piece.Owner = null;
        foreach (var hero in data.Heroes)
            hero.Weapon = hero.Armor = hero.Accessory = null;
        var free = data.Equipments.OrderByDescending(piece => piece.Star).ToList();
        foreach (var hero in Heroes().Select(data.GetHeroByKey).OfType<HeroInstance>())
        {
            hero.Weapon = Take(hero, EquipmentType.Weapon);
            hero.Armor = Take(hero, EquipmentType.Armor);
            hero.Accessory = Take(hero, EquipmentType.Accessory);
        }

        EquipmentInstance? Take(HeroInstance hero, EquipmentType type)
        {
            if (free.Find(piece => piece.Data?.Type == type) is not { } best)
                return null;
            free.Remove(best);
            best.Owner = hero;
            return best;
        }
    }

    private bool Wins(string key)
    {
        var team = Scripts.GUI.Logic.BattleFactoryServer.GetPlayerClientTeamInfo(data);
        team.IsAI = true;
        var battle = new BattleRunner(GameContent.Field, team, new() { TeamId = 1, IsAI = true }, "BattlePve#" + key, "Round#1,DefaultLv#1", random.Next());
        while (battle.Step())
            if (battle.Battle.BattleTime > Patience)
                return false;
        return battle.Task.WinTeamId == 0;
    }

    /// <summary>The best, or for the faithful those of before, until somebody is two levels better than one of them.</summary>
    private IEnumerable<string> Heroes()
    {
        var deck = isFaithful ? data.GetDeckRoleCards(0) : [];
        return data.Heroes.Select(hero => hero.Key).OrderByDescending(key => Level(key) + (deck.Contains(key) ? 1 : 0))
            .ThenByDescending(deck.Contains).Take(Cards.InDeck);
    }

    /// <summary>Cards that strike, heal or guard do more for who leaves the fight to itself.</summary>
    private IEnumerable<string> Skills() => data.Skills.Select(skill => skill.Key)
        .OrderByDescending(key => Gamecard.GetCard(key)!.tags is { } tags && (tags.Contains("伤敌") || tags.Contains("疗伤") || tags.Contains("护体")))
        .ThenByDescending(Level).Take(Cards.InDeck);

    private int Level(string key) => data.GetCurLevel(Gamecard.GetCard(key)!);
}
