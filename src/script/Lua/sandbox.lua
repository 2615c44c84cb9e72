-- The first script of each environment. It takes away what leads out of the game, and stands in for those functions of Lua that
-- could run for ever without being asked. What stays behind is gone for all that come later.
-- game: the functions of LuaHost. kind: the metatable of the game's objects. objects: those that scripts hold now. names: globals that
-- stay as they are.
local game, kind, objects, names = ...
local error, select, type, rawget, next, hook = error, select, type, rawget, next, debug.sethook
local setmetatable = setmetatable

-- 1. Time. Once it is over each function that would catch the error raises it again, so it reaches the game.
local over, is_over, STEPS = game.Over, game.IsOver, 1000
-- On its way out Lua still closes what was opened by "local x <close>", and calls functions for that: none of them gets a step.
local function watch()
  if not is_over() then return end
  hook(watch, "", 1)
  error(over, 2)
end
hook(watch, "", STEPS)

local function settle(ok, ...)
  if not ok and is_over() then error(over, 0) end
  return ok, ...
end

local try = pcall
function pcall(...) return settle(try(...)) end
-- Lua's own calls the handler where nothing can stop it.
function xpcall(f, handler, ...)
  local function answer(ok, ...)
    if ok then return true, ... end
    return false, select(2, pcall(handler, ...))
  end
  return answer(pcall(f, ...))
end

local create, resume, close = coroutine.create, coroutine.resume, coroutine.close
function coroutine.create(f)
  local co = create(f)
  hook(co, watch, "", STEPS)
  return co
end
function coroutine.resume(...)
  if is_over() then error(over, 0) end
  return settle(resume(...))
end
function coroutine.close(co)
  if is_over() then error(over, 0) end
  return settle(close(co))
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

-- 3. Texts. What is printed goes where the game's own notes are, which have an end.
function print(...)
  local parts = table.pack(...)
  for i = 1, parts.n do parts[i] = tostring(parts[i]) end
  LuaExecutor.Print(table.concat(parts, "\t"):sub(1, 1000))
end

local rep, sub, format, scan = string.rep, string.sub, string.format, game.Match
-- What is wrong with a call is told with the author's line, which is two calls above.
local function want(kind, value, place, name)
  local is = type(value)
  if is ~= kind and (kind ~= "string" or is ~= "number") then
    error(format("bad argument #%d to '%s' (%s expected, got %s)", place, name, kind, value == nil and "no value" or is), 3)
  end
end

function string.rep(s, n, between)
  want("string", s, 1, "rep") want("number", tonumber(n) or n, 2, "rep")
  if s == "" and (between or "") == "" then return "" end
  return rep(s, n, between)
end

local function found(ok, first, ...)
  if not ok then error(first, 3) end
  return first, ...
end
local function all(...) return ... end
function string.find(s, pattern, from, plain)
  want("string", s, 1, "find") want("string", pattern, 2, "find")
  return all(found(scan(s, pattern, from, plain and "plain" or "anchored")))
end

local function captures(s, first, last, ...)
  if not first then return nil end
  if select("#", ...) == 0 then return sub(s, first, last) end
  return ...
end
function string.match(s, pattern, from)
  want("string", s, 1, "match") want("string", pattern, 2, "match")
  return captures(s, found(scan(s, pattern, from, "anchored")))
end

function string.gmatch(s, pattern, from)
  want("string", s, 1, "gmatch") want("string", pattern, 2, "gmatch")
  local last
  from = from or 1
  local function step(first, stop, ...)
    if not first then from = nil return nil end
    from, last = stop + 1, stop
    return captures(s, first, stop, ...)
  end
  return function() if from then return step(found(scan(s, pattern, from, "free", last))) end end
end

-- What a text puts in the place of a match.
local function fill(with, whole, ...)
  local parts, n, at = {}, 0, 1
  while true do
    local mark = found(scan(with, "%", at, "plain"))
    parts[n + 1] = sub(with, at, (mark or 0) - 1)
    if not mark then return table.concat(parts) end
    local digit = sub(with, mark + 1, mark + 1)
    local place = digit ~= "%" and math.tointeger(tonumber(digit))
    if digit == "%" then parts[n + 2] = "%"
    elseif place == 0 or place == 1 and select("#", ...) == 0 then parts[n + 2] = whole
    elseif place and place <= select("#", ...) then parts[n + 2] = (select(place, ...))
    else error("invalid use of '%' in replacement string", 0) end
    n, at = n + 2, mark + 2
  end
end

function string.gsub(s, pattern, with, most)
  want("string", s, 1, "gsub") want("string", pattern, 2, "gsub")
  local kind, parts, n, count, at, last = type(with), {}, 0, 0, 1, nil
  if kind == "number" then with, kind = tostring(with), "string" end
  if kind ~= "string" and kind ~= "table" and kind ~= "function" then error("string/function/table expected, got " .. kind, 2) end
  local function put(first, stop, ...)
    if not first then return false end
    local whole, value = sub(s, first, stop), nil
    if kind == "string" then value = fill(with, whole, ...)
    elseif kind == "table" then value = with[select("#", ...) == 0 and whole or (...)]
    else value = with(captures(s, first, stop, ...)) end
    if not value then value = whole
    elseif type(value) ~= "string" and type(value) ~= "number" then error("invalid replacement value (a " .. type(value) .. ")", 0) end
    parts[n + 1], parts[n + 2] = sub(s, at, first - 1), value
    n, count, at, last = n + 2, count + 1, stop + 1, stop
    return true
  end
  local is_anchored = sub(pattern, 1, 1) == "^"
  while count < (most or math.huge) and put(found(scan(s, pattern, at, "anchored", last))) and not is_anchored do end
  parts[n + 1] = sub(s, at)
  return table.concat(parts), count
end

-- 4. Tables, whose length may be whatever a metamethod says.
local join = table.concat
function table.concat(t, between, from, to)
  want("table", t, 1, "concat")
  local parts, n = {}, 0
  for i = from or 1, to or #t do
    local part = t[i]
    if type(part) ~= "string" and type(part) ~= "number" then error(format("invalid value (at index %d) in table for 'concat'", i), 2) end
    n = n + 1
    parts[n] = part
  end
  return join(parts, between)
end

function table.insert(t, ...)
  want("table", t, 1, "insert")
  local size = #t + 1
  if select("#", ...) == 1 then t[size] = ... return end
  local at, value = ...
  if select("#", ...) ~= 2 then error("wrong number of arguments to 'insert'", 2) end
  if at < 1 or at > size then error("bad argument #2 to 'insert' (position out of bounds)", 2) end
  for i = size, at + 1, -1 do t[i] = t[i - 1] end
  t[at] = value
end

function table.remove(t, at)
  want("table", t, 1, "remove")
  local size = #t
  if at and at ~= size and (at < 1 or at > size + 1) then error("bad argument #2 to 'remove' (position out of bounds)", 2) end
  at = at or size
  local removed = t[at]
  for i = at, size - 1 do t[i] = t[i + 1] end
  t[math.max(at, size)] = nil
  return removed
end

function table.move(from, first, last, at, to)
  to = to or from
  if at > last or at <= first or to ~= from then
    for i = 0, last - first do to[at + i] = from[first + i] end
  else
    for i = last - first, 0, -1 do to[at + i] = from[first + i] end
  end
  return to
end

function table.sort(t, before)
  want("table", t, 1, "sort")
  before = before or function(a, b) return a < b end
  local size, from, to, width = #t, {}, {}, 1
  for i = 1, size do from[i] = t[i] end
  while width < size do
    for left = 1, size, 2 * width do
      local middle, stop = math.min(left + width, size + 1), math.min(left + 2 * width, size + 1)
      local a, b = left, middle
      for i = left, stop - 1 do
        if a < middle and (b >= stop or not before(from[b], from[a])) then to[i], a = from[a], a + 1
        else to[i], b = from[b], b + 1 end
      end
    end
    from, to, width = to, from, 2 * width
  end
  for i = 1, size do t[i] = from[i] end
end

-- 5. The game's objects.
setmetatable(objects, {__mode = "v"})
local get, set, call, tell, same = game.Get, game.Set, game.Call, game.Tell, game.IsSame
local function check(ok, ...)
  if not ok then error((...), 3) end
  -- The game may have run another script meanwhile, and swallowed its end.
  if is_over() then error(over, 0) end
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

-- 6. What is left for scripts.
local open = {}
for name in ("_G _VERSION assert coroutine error ipairs math next pairs pcall print rawequal rawget rawlen rawset select setmetatable string table tonumber tostring type utf8 xpcall"):gmatch("%S+") do
  open[name] = true
end
for name in next, _G do if not open[name] then _G[name] = nil end end
string.dump = nil

-- 7. Scripts share their globals. What one writes over, be it by mistake, is there again for the next one.
local all, rawequal, rawset, tables = _G, rawequal, rawset, nil
attach(_G, {__metatable = false})
local function keep()
  if tables then
    for name in next, names do names[name] = all[name] end
    for t, as in next, tables do for key in next, as do as[key] = rawget(t, key) end end
    return
  end
  tables = {}
  for name, value in next, all do
    names[name] = value
    if type(value) == "table" and value ~= all then
      tables[value] = {}
      for key, part in next, value do tables[value][key] = part end
    end
  end
end
local function renew(t, as)
  for key, value in next, as do if not rawequal(rawget(t, key), value) then rawset(t, key, value) end end
end
return keep, function()
  renew(all, names)
  for t, as in next, tables or {} do renew(t, as) end
end
