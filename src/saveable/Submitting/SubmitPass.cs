using System.Collections;

namespace KXFrameWork.SPojo;

/// <summary>Collects what changed since the last submit. Until all of it is collected, nothing counts as told.</summary>
/// <param name="submitted">Gets a record for each object that changed, by its save name; null only forgets the changes.</param>
internal sealed class SubmitPass(SPojoDomain domain, IDictionary? submitted, Func<IDictionary> newRecord)
{
    private readonly List<Saveable> family = [];
    private readonly HashSet<Saveable> missed = new(ReferenceEqualityComparer.Instance);
    private readonly List<(Saveable Pojo, Attr Attr, object? Known)> told = [];
    private readonly List<Saveable> changed = [];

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
        Collect(root, depth, ++statics.SubmitSeq);
        // The highest ids are data, too, so nobody may still get one later on.
        foreach (var pojo in family)
            pojo.Id();
        var written = 0;
        foreach (var pojo in family)
            if (missed.Contains(pojo) || pojo.AnyChanges())
            {
                changed.Add(pojo);
                if (Write(pojo))
                    written++;
            }
        foreach (var (pojo, attr, known) in told)
            pojo.Attributes.SetSubmitted(attr, known);
        foreach (var pojo in changed)
            pojo.Attributes.ClearChanged();
        if (depth)
            root.LastSubmitFromHere = statics.SubmitSeq;
        statics.Count(family.Count, written, changed.Count - written, watch.Elapsed);
    }

    /// <summary>Finds the objects that the other side can reach.</summary>
    private void Collect(Saveable root, bool depth, int seq)
    {
        var lastTime = root.LastSubmitFromHere;
        var children = new List<Saveable> { root };
        for (var i = -1; i < family.Count; i++)
        {
            if (i >= 0)
            {
                if (!depth)
                    break;
                children.Clear();
                family[i].AddChildren(children, includePrivate: false);
            }
            foreach (var one in children)
            {
                if (one.IsNoPersistent || one.SubmitSeq == seq)
                    continue;
                // Nobody told of it while nothing referred to it, and by now the other side may have started anew without it.
                if (one.SubmitSeq < lastTime)
                    missed.Add(one);
                one.SubmitSeq = seq;
                family.Add(one);
            }
        }
    }

    private bool Write(Saveable pojo)
    {
        var attrs = new List<Attr>();
        pojo.Attributes.AddChanged(attrs);
        var whole = missed.Contains(pojo);
        if (whole)
            foreach (var (attr, _) in pojo.Attributes)
                if (!pojo.Attributes.IsChanged(attr))
                    attrs.Add(attr);
        var record = newRecord();
        foreach (var attr in attrs)
            if (attr.Type is not { Private: true })
                Write(pojo, attr, record, whole);
        if (record.Count == 0)
            return false;
        if (submitted is not null)
            submitted[pojo.SaveNameG!] = record;
        return true;
    }

    private void Write(Saveable pojo, in Attr attr, IDictionary record, bool whole)
    {
        var value = pojo.Attributes[attr] is { } stored and not Saveable { IsNoPersistent: true } ? stored : null;
        var known = whole ? null : pojo.Attributes.GetSubmitted(attr);
        if (value is ISList list)
        {
            list.BindedOnMeOrThrow(pojo, attr.Name);
            if (known is not null && list.SameAs(known))
                return;
        }
        else if (value is Saveable child && known is int id && id == child.Id())
            return;
        record[attr.Name] = SavedText.OfAny(attr, value);
        told.Add((pojo, attr, Known(value)));
    }
}
