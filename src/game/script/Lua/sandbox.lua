-- The first script of each environment. It takes away what leads out of the game. What stays behind is gone for all that come later.
-- game: the functions of LuaHost. kind: the metatable of the game's objects. objects: those that scripts hold now.
local game, kind, objects = ...
local error, type, rawget, next, hook = error, type, rawget, next, debug.sethook
local setmetatable = setmetatable

-- 1. Time.
local over, is_over, STEPS = game.Over, game.IsOver, 1000
local function watch() if is_over() then error(over, 2) end end
hook(watch, "", STEPS)

local create = coroutine.create
function coroutine.create(f)
  local co = create(f)
  hook(co, watch, "", STEPS)
  return co
end
function coroutine.wrap(f)
  local co = coroutine.create(f)
  local function pass(ok, ...) if not ok then error((...), 0) end return ... end
  return function(...) return pass(coroutine.resume(co, ...)) end
end

-- 2. Nothing watches what runs while memory is cleared up.
local attach = setmetatable
function _G.setmetatable(t, meta)
  if type(meta) == "table" and rawget(meta, "__gc") ~= nil then error("__gc isn't for scripts", 2) end
  return attach(t, meta)
end

-- 3. What is printed goes where the game's own notes are.
function print(...)
  local parts = table.pack(...)
  for i = 1, parts.n do parts[i] = tostring(parts[i]) end
  LuaExecutor.Print(table.concat(parts, "\t"))
end

-- 4. The game's objects.
setmetatable(objects, {__mode = "v"})
local get, set, call, tell, same = game.Get, game.Set, game.Call, game.Tell, game.IsSame
local function check(ok, ...)
  if not ok then error((...), 3) end
  return ...
end
-- Each operation is the same function whenever it is asked for.
local operations = setmetatable({}, {__mode = "k", __index = function(all, operation)
  local function f(...) return (check(call(operation, ...))) end
  all[operation] = f
  return f
end})
kind.__metatable = false
function kind.__index(object, key)
  local value, is_operation = check(get(object, key))
  if is_operation then return operations[value] end
  return value
end
function kind.__newindex(object, key, value) check(set(object, key, value)) end
function kind.__call(...) return (check(call(...))) end
function kind.__tostring(object) return (check(tell(object))) end
function kind.__eq(a, b) return (check(same(a, b))) end

-- 5. What is left for scripts.
local open = {}
for name in ("_G _VERSION assert coroutine error ipairs math next pairs pcall print rawequal rawget rawlen rawset select setmetatable string table tonumber tostring type utf8 xpcall"):gmatch("%S+") do
  open[name] = true
end
for name in next, _G do if not open[name] then _G[name] = nil end end
string.dump = nil
