using System.Runtime.InteropServices;

namespace MLib;

/// <summary>
/// For what all threads make and release all the time. Each thread counts in a place of its own: one place for all would
/// cost them many times the work that is counted. Numbers are close, not exact, when many threads count at once.
/// </summary>
internal sealed class SpreadKXCounter : IKXCounter
{
    private const int CacheLine = 64;
    private const int Places = 64;

    /// <summary>Looking at all places costs more than counting, so one thread may have that many more before somebody looks.</summary>
    private const int Step = 8;

    [StructLayout(LayoutKind.Sequential, Size = CacheLine)]
    private struct Place
    {
        public int Alive, MostAlive, Touched, Looked;
    }

    private static int threads;
    [ThreadStatic] private static int myPlace;

    // The first shares a cache line with the array's length, which all read.
    private readonly Place[] places = new Place[Places + 1];

    public int MaxSize { get; private set; }
    public int MaxCount { get; private set; }
    public int Touched => Sum(static place => place.Touched);
    public int Count => Sum(static place => place.Alive);

    private ref Place Mine
    {
        get
        {
            if (myPlace == 0)
                myPlace = TakePlace();
            return ref places[myPlace];
        }
    }

    /// <summary>A place for somebody who counts on one thread at a time, and so needn't look for the thread's place.</summary>
    public static int TakePlace() => (int)((uint)Interlocked.Increment(ref threads) % Places) + 1;

    public void Inc() => Inc(ref Mine);
    public void Inc(int place) => Inc(ref places[place]);

    public void Dec() => Dec(ref Mine);
    public void Dec(int place) => Dec(ref places[place]);

    private void Inc(ref Place mine)
    {
        mine.Touched++;
        if (++mine.Alive <= mine.MostAlive && mine.Alive - mine.Looked < Step)
            return;
        mine.Looked = mine.Alive;
        mine.MostAlive = Math.Max(mine.MostAlive, mine.Alive);
        MaxCount = Math.Max(MaxCount, Count);
    }

    private static void Dec(ref Place mine)
    {
        if (--mine.Alive < mine.Looked - Step)
            mine.Looked = mine.Alive;
    }

    public void ResetMaxAndTouched()
    {
        foreach (ref var place in places.AsSpan())
            place.Touched = place.MostAlive = place.Alive;
        MaxSize = 0;
        MaxCount = Count;
    }

    public void Reset()
    {
        Array.Clear(places);
        MaxCount = 0;
    }

    public void NewSize(int size)
    {
        if (size > MaxSize)
            MaxSize = size;
    }

    private int Sum(Func<Place, int> number)
    {
        var sum = 0;
        foreach (var place in places)
            sum += number(place);
        return sum;
    }
}
