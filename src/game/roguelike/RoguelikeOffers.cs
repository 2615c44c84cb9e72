namespace RV58.Roguelike;

/// <summary>What a journey offers: as a reward to choose from, or for money.</summary>
public static class RoguelikeOffers
{
    private const float PriceSpread = 0.1f;
    private const string Common = "common", Money = "money", Rest = "recover", Healing = "Recover";

    extension(IRoguelikeRun journey)
    {
        /// <summary>Things to choose one from. Beside common ones there is money, and a rest unless something heals better.</summary>
        /// <param name="condition">What their tags contain.</param>
        public List<RoguelikeItemInstance> DrawRewards(int count, string condition)
        {
            var rows = ConfigTable.GetAll<RoguelikeShopItemBean>().Where(row => row.tag?.Contains(condition, StringComparison.Ordinal) == true && journey.IsItemAvailable(row.key!)).ToList();
            List<RoguelikeItemInstance> offered =
                [.. ToolsShared.GetRandomElementListInList(rows, count, journey.Dice).Select(row => RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance(row, journey.OfferedLevel(row)))];
            if (condition.Contains(Common, StringComparison.Ordinal))
            {
                var heals = offered.Exists(static item => item.Trigger.Any(static trigger => trigger.Name == Healing));
                offered.Add(RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance(Money, journey.Run.Round));
                if (!heals)
                    offered.Add(RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance(Rest, 1));
            }
            return offered;
        }

        /// <summary>One better than the one that is held.</summary>
        public int NextLevel(string itemKey) => journey.GetItemInstance(itemKey)?.Level + 1 ?? 1;

        /// <summary>Companions and skills join at the journey's level; other things begin at 1.</summary>
        public int OfferedLevel(RoguelikeShopItemBean row)
        {
            var highest = RunText.Int(row.level!);
            return journey.HasBuyItem(row.key!) || highest == 1 || !IsCard(row)
                ? journey.NextLevel(row.key!)
                : Math.Min(highest, ConfigTable.Get<RecordBean>(journey.Run.CurRecordKey!)!.PresetLevel());
        }

        /// <summary>Gives it to the journey, with all that it does.</summary>
        public void Receive(RoguelikeItemInstance item)
        {
            journey.AddTriggers(item.Trigger);
            journey.AddBuyItemLog(item);
        }

        /// <summary>Goods of a shop, and what they cost.</summary>
        /// <param name="kind">What the shop deals in: roleLvUpCards, skillCards, super, low, roleJoin; anything else is everything.</param>
        public Dictionary<RoguelikeItemInstance, int> GenerateShopItems(string kind, int bonusCount)
        {
            var pool = ConfigTable.GetAll<RoguelikeShopBean>()
                .Where(row => journey.IsItemAvailable(row.key!) && IsSold(kind, ConfigTable.Get<RoguelikeShopItemBean>(row.key!)!)).ToList();
            return journey.DrawByWeight(pool, kind is "super" or "low" or "roleJoin" ? 3 : bonusCount, journey.IsItemAvailable)
                .ToDictionary(goods => RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance(goods.key!, journey.OfferedLevel(Row(goods))), journey.PriceOf);
        }

        /// <summary>Treasures of a shop by their keys, and what they cost.</summary>
        public Dictionary<string, int> GenerateShopItemsTreasures(string kind, int bonusCount)
        {
            var count = kind switch { "roleLvUpCards" or "low" or "roleJoin" => 0, "skillCards" => 3, "super" => 5, _ => bonusCount };
            var rows = ConfigTable.GetAll<RoguelikeTreasureBean>().Where(row => !journey.HasTreasure(row.key!)).ToList();
            return count == 0 ? [] : ToolsShared.GetRandomElementListInList(rows, count, journey.Dice).ToDictionary(row => row.key!, row => journey.Bargain(row.cost));
        }

        /// <summary>Different rows; one with three times the weight comes three times as often.</summary>
        /// <param name="mayCome">Gets the key; others have no weight.</param>
        public List<RoguelikeShopBean> DrawByWeight(List<RoguelikeShopBean> rows, int count, Func<string, bool> mayCome)
        {
            var drawn = new List<RoguelikeShopBean>();
            while (drawn.Count < count && rows.Count > 0)
            {
                var index = journey.SelectIndexByWeight([.. rows.Select(row => mayCome(row.key!) ? RunText.Int(row.weight!) : 0)]);
                if (index < 0)
                    break;
                drawn.Add(rows[index]);
                rows.RemoveAt(index);
            }
            return drawn;
        }

        /// <summary>-1 when nothing has any weight.</summary>
        public int SelectIndexByWeight(List<int> weights)
        {
            var total = weights.Sum();
            if (total == 0)
                return -1;
            var left = ToolsShared.GetRandomInt(0, total - 1, journey.Dice);
            return weights.FindIndex(weight => (left -= weight) < 0);
        }

        private int PriceOf(RoguelikeShopBean goods) =>
            journey.Bargain(IsCard(Row(goods)) ? goods.cost : goods.cost * journey.OfferedLevel(Row(goods)));

        /// <summary>Nobody asks the same price twice.</summary>
        private int Bargain(int price)
        {
            if (price >= 1)
                price = (int)(price * (1 + ToolsShared.GetRandom(-PriceSpread, PriceSpread, journey.Dice)));
            return (int)(journey.Run.shopDiscount * price);
        }
    }

    private static RoguelikeShopItemBean Row(RoguelikeShopBean goods) => ConfigTable.Get<RoguelikeShopItemBean>(goods.key!)!;

    private static bool IsCard(RoguelikeShopItemBean row) => Has(row, "roleJoin") || Has(row, "skillCards");

    private static bool IsSold(string kind, RoguelikeShopItemBean row) => kind switch
    {
        "roleLvUpCards" => !string.IsNullOrEmpty(row.bindCard) && BattleAssetLoader.Has<RoleAsset>(row.bindCard),
        "skillCards" or "super" or "roleJoin" => Has(row, kind),
        "low" => !Has(row, "super") && !IsCard(row),
        _ => true,
    };

    private static bool Has(RoguelikeShopItemBean row, string word) => row.tag?.Contains(word, StringComparison.Ordinal) == true;
}
