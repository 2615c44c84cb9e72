-- 战斗里的脚本环境，开头与 main.lua 相同。

-- 一、脚本怎么起，怎么停。出了错也要报“完了”，不然有窗口会一直等
util = {}
function util.coroutine_call(f)
  return function(...)
    local ok, e = coroutine.resume(coroutine.create(f), ...)
    if not ok then error(e, 0) end
  end
end
function combine(f, g) return function(...) local ok, e = pcall(f, ...); g(ok and e or nil); if not ok then error(e, 0) end end end
-- 告诉等着的人，脚本返回了什么
function LuaExecFinished(result) told(tostring(result or "")) end

-- 等一步做完再往下。op 的最后一个参数是回调；回调可能在 op 返回之前就来
function await(op, ...)
  local co, a, done, waiting, res = coroutine.running(), table.pack(...), false, false, {n = 0}
  a.n = a.n + 1
  a[a.n] = function(...)
    res, done = table.pack(...), true
    if waiting then waiting = false; local ok, e = coroutine.resume(co); if not ok then LuaExecutor.ReportError(tostring(e)) end end
  end
  op(table.unpack(a, 1, a.n))
  if not done then
    if not coroutine.isyieldable() then error("await：等待要写在 util.coroutine_call(function() … end) 里", 2) end
    waiting = true
    coroutine.yield()
  end
  return table.unpack(res, 1, res.n)
end
