using System.Collections;
using System.Reflection;
using System.Text;
using KXFrameWork.ConfigTable.Editor.Trans.Impl;
using KXFrameWork.XLS2XML;
using MLib.Files;
using static KXFrameWork.ConfigTable.Editor.Trans.Impl.Utils;

namespace KXFrameWork.ConfigTable.Trans;

/// <summary>
/// Translates rows. A text is known by its title: where it stands, and the digest of what it says. "Hero[1001].Skill[7]#name#…"
/// is the name of a hero's skill; once that text changes, its old translation no longer counts.
/// </summary>
public interface TextFactory
{
    /// <param name="transedTextCount">Grows with each part of a text that is translated.</param>
    /// <param name="trasTaskCount">Grows with each that isn't, because nobody has done it.</param>
    /// <param name="dumpBlocks">Gets a title and those parts.</param>
    /// <returns>False when rows of that type have no name in XML.</returns>
    bool ProcessBean(
        CTContext ctc, BaseBean bean, ResultArchive ra, ref int transedTextCount, ref int trasTaskCount, Action<string, string[]> dumpBlocks);
}

public static class TextFactoryBuilder
{
    /// <summary>Reads from the reg files which texts of the rows are for people. Of two about the same type, the newer one counts.</summary>
    public static TextFactory DoWork(
        CTContext ctc, IEnumerable<string> regFiles, Func<List<KeyValuePair<string, ITextFinder>>> getTextFinders, Action<string, float>? onProgress)
    {
        var factory = new TextFactoryImpl();
        factory.Init(ctc, regFiles, [.. getTextFinders(), new("Default", new DefaultTextFinder())], onProgress);
        return factory;
    }

    private sealed class TextFactoryImpl : TextFinderTeam, TextFactory
    {
        /// <summary>By the names of the beans from the top one down to this, as "hero.skill".</summary>
        private readonly Dictionary<string, Plan> plans = [];

        public void Init(CTContext ctc, IEnumerable<string> regFiles, List<KeyValuePair<string, ITextFinder>> finders, Action<string, float>? onProgress)
        {
            foreach (var (key, finder) in finders)
                RegisterTextFinder(key, finder);
            string[] files = [.. regFiles.OrderByDescending(static file => file.LastWriteTimeUTC())];
            foreach (var (i, file) in files.Index())
            {
                KXUtils.Log("{0} 开始加载 ...", file);
                var definition = XMLTool.DeserializeXML<BeanDef>(file)!;
                KXUtils.Log("{0} 成功加载，开始处理 ...", file);
                BuildUnit4BeanType(ctc, "", [], definition, null, file);
                onProgress?.Invoke(file.ShortName(), (i + 1f) / files.Length);
            }
        }

        public bool ProcessBean(
            CTContext ctc, BaseBean bean, ResultArchive ra, ref int transedTextCount, ref int trasTaskCount, Action<string, string[]> dumpBlocks)
        {
            if (!ctc.TheBeanNodeMap.TryGet(bean.GetType(), out var name))
                return false;
            Process(name, bean, [], ra, ref transedTextCount, ref trasTaskCount, dumpBlocks);
            return true;
        }

        private void BuildUnit4BeanType(CTContext ctc, string fullXMLNameUp, string[] nameSpaceUp, BeanDef beanDef, Type? beanType, string fi)
        {
            try
            {
                beanType ??= ctc.TheBeanNodeMap.Get(beanDef.Name!);
            }
            catch (KeyNotFoundException e)
            {
                KXUtils.LogWarning("{0}", "[{0}] : {1}".fT(fi.ShortName(), e.Message));
                return;
            }
            var path = SubPath(fullXMLNameUp, beanDef);
            var plan = new Plan([], []);
            if (!plans.TryAdd(path, plan))
                return;
            KXUtils.Log("{0} 正在处理...", path);
            string[] nameSpace = [.. nameSpaceUp, beanDef.Name!];
            foreach (var member in beanDef.members.Where(static member => member.NeedTranslate || member.SubBeanDef is not null))
            {
                if (!XMLReflectionExt.GetXMLMembersCached(beanType).TryGetValue(member.Name, member.SubBeanDef?.Name, out var mi))
                    throw new TextFactoryProcessException(
                        "程序或者REG文件书写错误：在类 [{0}] 定义里面找不到 [{1}] 对应的XML属性：[{2}]".f(beanType.Name, fi.ShortName(), member.Name));
                var type = mi.GetFieldOrPropertyType();
                if (member.SubBeanDef is { } sub)
                {
                    var item = type.IsArray ? type.GetElementType()
                        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
                        : throw new TextFactoryProcessException(
                            "程序或者REG文件书写错误：在类 [{0}]里面的XML属性：[{1}]不是List<>或者Array".f(beanType.Name, member.Name));
                    plan.Lists.Add((SubPath(path, sub), mi));
                    BuildUnit4BeanType(ctc, path, nameSpace, sub, item, fi);
                }
                else if (type == typeof(string))
                    plan.Texts.Add(MakeAttrOp(nameSpace, member, mi));
                else
                    throw new TextFactoryProcessException(
                        "程序或者REG文件书写错误：在类 [{0}]里面的XML属性：[{1}]不是string".f(beanType.Name, member.Name));
            }
        }

        private static string SubPath(string up, BeanDef beanDef) => (up == "" ? "" : up + ".") + beanDef.Name!.ToLowerInvariant();

        private AttrOp MakeAttrOp(string[] nameSpace, MemberDef member, MemberInfo mi)
        {
            var (key, arg) = ((string?)"Default", (string?)null);
            if (member.TextFinder.Visible())
                ProcessTextFinderDefXML(member.TextFinder, out key, out arg);
            return key.Visible()
                ? new(nameSpace, member.Name!, GetTextFinder(key, null), arg, mi)
                : throw new TextFactoryProcessException("程序或者REG文件书写错误：在 [{0}]里面找不到TextFinder。".f0(member.TextFinder));
        }

        private void Process(
            string fullXMLName, object obj, List<object> containers, ResultArchive ra,
            ref int transedTextCount, ref int trasTaskCount, Action<string, string[]> dumpBlocks)
        {
            if (!plans.TryGetValue(fullXMLName, out var plan))
                throw new Exception("Merrow程序编写错误：ProcessBean.fullXMLName找不到。{0}".f0(fullXMLName));
            containers.Add(obj);
            foreach (var text in plan.Texts)
            {
                if (text.mi.GetFieldOrPropertyValue(obj) is not string str || str.InVisible())
                    continue;
                var title = text.GenTransTaskTitle(containers, str.Trim());
                var left = text.finder.DoWork(obj, text.arg, str, ra.GetDict(title), ref transedTextCount, out var newStr);
                if (newStr is not null)
                    text.mi.SetFieldOrPropertyValue(obj, newStr);
                if (left is not { Length: > 0 })
                    continue;
                trasTaskCount += left.Length;
                dumpBlocks(title, left);
            }
            foreach (var (path, mi) in plan.Lists)
                foreach (var item in mi.GetFieldOrPropertyValue(obj) as IList ?? Array.Empty<object>())
                    if (item is not null)
                        Process(path, item, containers, ra, ref transedTextCount, ref trasTaskCount, dumpBlocks);
            containers.RemoveAt(containers.Count - 1);
        }
    }

    /// <param name="Texts">Members to translate.</param>
    /// <param name="Lists">Members with beans that have such members, and the paths of these beans.</param>
    private sealed record Plan(List<AttrOp> Texts, List<(string Path, MemberInfo Member)> Lists);

    /// <param name="nameSpace">The names of the top bean and of those down to this.</param>
    private sealed record AttrOp(string[] nameSpace, string xmlAttrName, ITextFinder finder, string? arg, MemberInfo mi)
    {
        /// <param name="containers">The objects that have these names.</param>
        public string GenTransTaskTitle(List<object> containers, string orgStr)
        {
            var title = new StringBuilder();
            foreach (var (name, container) in nameSpace.Zip(containers))
            {
                title.Append(title.Length == 0 ? "" : ".").Append(name);
                if (container is BaseBean bean)
                    title.Append('[').Append(bean.PK).Append(']');
            }
            return title.Append('#').Append(xmlAttrName).Append('#').Append(orgStr.MD5G()).ToString();
        }
    }
}

/// <summary>A reg file doesn't fit the classes of the rows.</summary>
public sealed class TextFactoryProcessException(string message) : Exception(message);
