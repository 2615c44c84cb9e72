namespace Resources.Tests;

public sealed class PoolTests : PackedGame, IDisposable
{
    public sealed class Guest : Component, ISpawnDespawnReceivable
    {
        public int Visits { get; set; }
        void ISpawnDespawnReceivable.OnSpawn() => Visits++;
        void ISpawnDespawnReceivable.OnDespawn() => Visits += 100;
    }

    private readonly string key = Key("~/Parts/guest.prefab");

    public PoolTests()
    {
        Write("~/Parts/guest.prefab", "Guest: {}");
        Pack();
    }

    public override void Dispose()
    {
        PoolConfig.ResetPoolConfig([]);
        ResourceLoader.PoolDestroyExcept(null, debug: true);
        ResourceLoader.AllocatedCount = 0;
        base.Dispose();
    }

    [Fact]
    public void Copies_come_back_and_are_used_again()
    {
        PoolConfig.ResetPoolConfig([new(key, Cap: 2, Preload: 1, NotificationTypeTP.SendMessage)]);
        var first = ResourceLoader.CreatePrefabInstance(key)!;
        Assert.Equal(1, first.Get<Guest>()!.Visits);
        ResourceLoader.DespawnOrDestory(first);
        Assert.False(first.Active);
        Assert.Same(first, ResourceLoader.CreatePrefabInstance(key));
        Assert.Equal(102, first.Get<Guest>()!.Visits);

        // There may be two.
        var others = Enumerable.Range(0, 2).Select(_ => ResourceLoader.Spawn(key)!).ToList();
        foreach (var guest in others.Prepend(first))
            ResourceLoader.DespawnOrDestory(guest);
        Assert.True(first.IsGone());
        ResourceLoader.AssertInPool(ResourceLoader.LoadPrefabCached(key)!, total: 2, available: 2, cloned: 3);
        ResourceLoader.AssertAllocatedCount(0);
    }

    [Fact]
    public void What_is_given_back_twice_has_one_user_and_goes_with_its_pool()
    {
        PoolConfig.ResetPoolConfig([new(key, Cap: 0, Preload: 0)]);
        var (first, second) = (ResourceLoader.Spawn(key)!, ResourceLoader.Spawn(key)!);
        ResourceLoader.DespawnOrDestory(first);
        ResourceLoader.DespawnOrDestory(first);
        ResourceLoader.DespawnOrDestory(second, delay: 0.03f);
        ResourceLoader.DespawnOrDestory(second, delay: 0.03f);
        ResourceLoader.AssertAllocatedCount(0);
        Assert.NotSame(ResourceLoader.Spawn(key), ResourceLoader.Spawn(key));

        ResourceLoader.PoolDestroyExcept(null, debug: true);
        for (var i = 0; i < 5; i++)
            World.Step();
        Assert.True(second.IsGone());
    }

    [Fact]
    public void Preloading_takes_frames_and_tells_how_far_it_is()
    {
        PoolConfig.ResetPoolConfig([new(key, Cap: 0, Preload: 5)]);
        var told = new List<(bool Done, float Part)>();
        for (var steps = ResourceLoader.PreLoadAsync((done, part) => told.Add((done, part))); steps.MoveNext();)
            World.Step();
        Assert.Equal((true, 1), told[^1]);
        Assert.Equal(told.Order(), told);
        ResourceLoader.AssertInPool(ResourceLoader.LoadPrefabCached(key)!, total: 5, available: 5, cloned: 5);
    }

    [Fact]
    public void However_they_come_and_go_the_counts_are_right()
    {
        var random = new Random(7);
        PoolConfig.ResetPoolConfig([new(key, Cap: 8, Preload: 0)]);
        var template = ResourceLoader.LoadPrefabCached(key)!;
        var pool = ResourceLoader.GetOrAdd(template);
        var working = new List<SceneObject>();
        for (var i = 0; i < 2000; i++)
        {
            switch (random.Next(7))
            {
                case < 3:
                    var clone = ResourceLoader.Spawn(template)!;
                    Assert.False(clone.IsGone() || working.Contains(clone));
                    working.Add(clone);
                    break;
                case < 5 when working.Count > 0:
                    var at = random.Next(working.Count);
                    ResourceLoader.DespawnOrDestory(working[at], random.Next(3) == 0 ? 0.03f : 0);
                    working.RemoveAt(at);
                    break;
                case 5:
                    // Somebody destroys what is in the pool.
                    pool.Transform.Children.FirstOrDefault()?.Owner.Destroy();
                    break;
                default:
                    World.Step();
                    break;
            }
        }
        for (var i = 0; i < 10; i++)
            World.Step();
        Assert.Equal(working.Count, ResourceLoader.AllocatedCount);
        Assert.Equal(working.Count, pool.Allocated);
        Assert.Equal(pool.Cached, pool.Transform.Children.Count);
    }
}
