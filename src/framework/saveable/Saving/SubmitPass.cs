using System.Collections;

namespace KXFrameWork.SPojo;

/// <summary>Collects what changed since the last submit. Until all of it is collected, nothing counts as told.</summary>
/// <param name="submitted">Gets a record for each object that changed, by its save name; null only forgets the changes.</param>
internal sealed class SubmitPass(SPojoDomain domain, IDictionary? submitted, Func<IDictionary> newRecord)
{
    // Each with the place of the one that led to it, which comes before it.
    private readonly List<(Saveable Pojo, int From)> family = new(domain.SubmitStatics.TouchedThisRound);
    private readonly HashSet<Saveable> missed = new(ReferenceEqualityComparer.Instance);
    private readonly List<(Saveable Pojo, Attr Attr, object? Known)> told = [];
    private readonly List<(Saveable Pojo, Attr Attr)> tooEarly = [];
    private readonly List<Saveable> changed = [];
    private readonly Stack<int> logged = [];

    private bool alone;

    /// <summary>What the other side knows of a value once it was told; null for values that are always told again.</summary>
    public static object? Known(object? value) => value switch
    {
        Saveable child => child.Id().ToBoxG(),
        ISList list => list.Copy(),
        _ => null,
    };

    public void Run(Saveable root, bool depth)
    {
        var watch = ExeTimerS.Get();
        var statics = domain.SubmitStatics;
        domain.SubmitLogger.Reset();
        Collect(root, depth, ++statics.SubmitSeq);
        alone = !depth;
        // The highest ids are data, too, so nobody may still get one later on.
        foreach (var (pojo, _) in family)
            pojo.Id();
        var written = 0;
        var log = domain.SubmitLogger.Disabled ? null : domain.SubmitLogger;
        for (var i = 0; i < family.Count; i++)
        {
            if (log is not null)
                Enter(i, log);
            if (family[i].Pojo is var pojo && (missed.Contains(pojo) || pojo.AnyChanges()))
            {
                changed.Add(pojo);
                if (Write(pojo) is not { Count: > 0 } record)
                    continue;
                written++;
                if (submitted is not null)
                    submitted[pojo.SaveNameG!] = record;
                log?.Submit(record);
            }
        }
        foreach (var (pojo, attr, known) in told)
            pojo.Attributes.SaveLastSubmitted(attr, known);
        foreach (var pojo in changed)
            pojo.Attributes.ClearChanged();
        foreach (var (pojo, attr) in tooEarly)
            pojo.Attributes.SetChanged(attr, true);
        if (depth)
            root.LastSubmitFromHere = statics.SubmitSeq;
        statics.Count(family.Count, written, changed.Count - written, watch.Elapsed);
    }

    /// <summary>Finds the objects that the other side can reach, each before those that it leads to.</summary>
    private void Collect(Saveable root, bool depth, int seq)
    {
        var lastTime = root.LastSubmitFromHere;
        var waiting = new Stack<(Saveable Pojo, int From)>([(root, -1)]);
        var children = new List<Saveable>();
        while (waiting.TryPop(out var next))
        {
            var pojo = next.Pojo;
            if (pojo.IsNoPersistent || pojo.SubmitSeq == seq)
                continue;
            // Nobody told of it while nothing referred to it, and by now the other side may have started anew without it.
            if (pojo.SubmitSeq < lastTime)
                missed.Add(pojo);
            pojo.SubmitSeq = seq;
            family.Add(next);
            if (!depth)
                return;
            children.Clear();
            pojo.AddChildren(children, includePrivate: false);
            for (var i = children.Count; --i >= 0;)
                waiting.Push((children[i], family.Count - 1));
        }
    }

    /// <summary>Each object comes after the one that led to it, and after all that those before it led to.</summary>
    private void Enter(int place, SubmitLogger log)
    {
        var (pojo, from) = family[place];
        while (logged.TryPeek(out var last) && last != from)
        {
            logged.Pop();
            log.Out();
        }
        logged.Push(place);
        log.In((from < 0 ? "" : Way(family[from].Pojo, pojo)) + pojo.SaveNameG + "★");
    }

    private static string Way(Saveable from, Saveable to)
    {
        foreach (var (attr, value) in from.Attributes)
            if (value == to)
                return attr.Name + " - ";
            else if (value is IList items && items.Contains(to))
                return attr.Name + "[] - ";
        return "";
    }

    private IDictionary Write(Saveable pojo)
    {
        var attrs = new List<Attr>();
        pojo.Attributes.AddChanged(attrs);
        var whole = missed.Contains(pojo);
        if (whole)
            foreach (var (attr, _) in pojo.Attributes)
                if (!pojo.Attributes.IsChanged(attr) && SPojoRights.MayWrite(domain, pojo.Types, attr))
                    attrs.Add(attr);
        var record = newRecord();
        foreach (var attr in attrs)
            if (attr.Type is not { Private: true })
                Write(pojo, attr, record, whole);
        return record;
    }

    private void Write(Saveable pojo, in Attr attr, IDictionary record, bool whole)
    {
        var value = pojo.Attributes[attr] is { } stored and not Saveable { IsNoPersistent: true } ? stored : null;
        var known = whole ? null : pojo.Attributes.GetLastSubmitted(attr);
        if (value is ISList list)
        {
            list.BindedOnMeOrThrow(pojo, attr.Name);
            if (known is not null && list.SameAs(known))
                return;
        }
        else if (value is Saveable child && known is int id && id == child.Id())
            return;
        record[attr.Name] = SavedText.OfAny(attr, value);
        // Without the others, the other side can't know yet who is meant.
        if (alone && (value is Saveable { IsTold: false } || value is IEnumerable<Saveable?> items && items.Any(static one => one is { IsTold: false })))
            tooEarly.Add((pojo, attr));
        else
            told.Add((pojo, attr, Known(value)));
    }
}

/// <summary>What the submits of a domain came to.</summary>
public sealed class SubmitStatics
{
    /// <summary>The number of the last submit, from 0; -1 before there was one.</summary>
    public int SubmitSeq { get; internal set; } = -1;

    public int TouchedThisRound { get; private set; }
    public int SubmitThisRound { get; private set; }

    /// <summary>Objects whose changes came to nothing.</summary>
    public int SkippedSubmitThisRound { get; private set; }

    public long TotalTouched { get; private set; }
    public long TotalSubmitted { get; private set; }
    public long TotalSkipped { get; private set; }
    public TimeSpan TimeThisRound { get; private set; }

    public string GetSubmitStatics() =>
        "#{0} [{1}] 遍历 [{2}] 提交 [{3}] 忽略 [{4}]. 累计遍历 [{5}] 提交 [{6}] 忽略 [{7}]。".f(
            SubmitSeq, TimeThisRound.FormatTimeSpanShort(), TouchedThisRound, SubmitThisRound, SkippedSubmitThisRound,
            TotalTouched, TotalSubmitted, TotalSkipped);

    internal void Count(int touched, int submitted, int skipped, TimeSpan time)
    {
        (TouchedThisRound, SubmitThisRound, SkippedSubmitThisRound, TimeThisRound) = (touched, submitted, skipped, time);
        TotalTouched += touched;
        TotalSubmitted += submitted;
        TotalSkipped += skipped;
    }
}
