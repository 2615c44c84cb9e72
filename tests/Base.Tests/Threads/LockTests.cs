/*
 * Checks that scoped locks are held inside their using block and released after it, and that a
 * spin lock excludes parallel callers.
 */
namespace Base.Tests.Threads;

public sealed class LockTests
{
    [Fact]
    public void Scopes_hold_a_lock_and_let_it_go()
    {
        using var gate = new ReaderWriterLockSlim();
        using (new ReadGuard(gate))
            Assert.True(gate.IsReadLockHeld);
        // The write lock may be taken inside the upgradeable one; it is released first.
        using (new UpgradeableGuard(gate))
        using (new WriteGuard(gate))
            Assert.True(gate.IsWriteLockHeld);
        using (ReadLock.Get(gate))
            Assert.True(gate.IsReadLockHeld);
        using (WriteLock.Get(gate))
            Assert.True(gate.IsWriteLockHeld);
        Assert.False(gate.IsReadLockHeld || gate.IsWriteLockHeld || gate.IsUpgradeableReadLockHeld);

        // Uses the Monitor of the gate object, independent of its reader-writer state.
        using (new DisposableLock(gate))
            Assert.True(Monitor.IsEntered(gate));
        Assert.False(Monitor.IsEntered(gate));
        default(DisposableLock).Dispose();
    }

    [Fact]
    public void A_spin_lock_keeps_others_out()
    {
        var gate = new SimpleSpinLock();
        var count = 0;
        Parallel.For(0, 10_000, _ =>
        {
            // The increment is not atomic, so a full total proves exclusion.
            using (gate.SpinLock())
                count++;
        });
        Assert.Equal(10_000, count);
        // The lock cannot be re-entered, even by its holder.
        Assert.Equal((true, false), (gate.TryLock(), gate.TryLock()));
    }
}
