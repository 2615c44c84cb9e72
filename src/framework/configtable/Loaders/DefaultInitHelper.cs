/*
 * Supplies pairs of XML node name and row type, and refuses each request to load tables with
 * NotSupportedException. A subclass implements BuildTypeNodes and calls AddTypeNode there once per
 * type. The first read of XMLBeanMaps triggers this, and later reads return the same list.
 */
using System.Security.Cryptography;

namespace KXFrameWork.ConfigTable;

/// <summary>For programs that only want to know which elements of XML files are which rows.</summary>
public abstract class DefaultInitHelper : ICTDataLoader
{
    /// <summary>
    /// Null until XMLBeanMaps is first read; AddTypeNode relies on it being set.
    /// </summary>
    private List<(string Node, Type Type)>? _nodeTypes;

    public abstract IEnumerable<Type> ProtoBufTypes { get; }
    public abstract bool ShowExeTimer { get; }

    public bool PreferStream => true;

    public List<(string Node, Type Type)> XMLBeanMaps
    {
        get
        {
            if (_nodeTypes is null)
            {
                // Assigned before BuildTypeNodes runs, because AddTypeNode appends to this field
                // and would otherwise meet null.
                _nodeTypes = [];
                BuildTypeNodes();
            }
            // This is the kept list itself, not a copy, so a caller that changes it changes what
            // others see.
            return _nodeTypes;
        }
    }

    public byte[] LoadConfigTableData() => throw new NotSupportedException();
    public byte[] LoadConfigTableDataListVer() => throw new NotSupportedException();
    public Stream LoadConfigTableDataAsStream() => throw new NotSupportedException();

    public Stream LoadConfigTableDataAsStreamListVer(
        out Stream? patchStream, out IncrementalHash? md5Hasher, out long fileLen, out long patchFileLen) =>
        throw new NotSupportedException();

    public byte[] LoadConfigTableDataV2(string? tag) => throw new NotSupportedException();
    public byte[] LoadConfigTableDataV2ListVer(string? tag) => throw new NotSupportedException();
    public byte[] LoadModConfigTableData(string modName, string? tag) => throw new NotSupportedException();
    public byte[] LoadModConfigTableDataListVer(string modName, string? tag) => throw new NotSupportedException();

    public void ResourceManagerLoadDesignModeDelegate(Dictionary<Type, Dictionary<string, BaseBean>> beanDict) =>
        throw new NotSupportedException();

    public void ResourceManagerLoadDesignModeDelegateV2(string? tag, Dictionary<Type, Dictionary<string, BaseBean>> beanDict) =>
        throw new NotSupportedException();

    /// <summary>Calls <see cref="AddTypeNode{T}"/> for each type.</summary>
    protected abstract void BuildTypeNodes();

    /// <summary>
    /// Call it from BuildTypeNodes, when the list is there. Duplicates are not checked here, but
    /// BeanNodeMap.Bind rejects a repeated type or name.
    /// </summary>
    protected void AddTypeNode<T>(string node) => _nodeTypes!.Add((node, typeof(T)));
}
