"""Runs one program for the virtual robot, in a process that has locked itself in first.

Host and runner take turns, one line of JSON each way. The kernel's filter is the only border: a program can reach
everything in this file, so the host trusts nothing that it reads from here.
"""
import ast
import builtins
import ctypes
import io
import json
import math
import os
import random
import re
import resource
import sys
import time
import types
import warnings

# What programs may import. Once the process is locked, no file can be read.
import collections, collections.abc, functools, heapq, itertools, numbers, string, unicodedata

MEMORY_LIMIT = 128 << 20
STATEMENTS_PER_TURN, LINES_PER_TURN, ORDERS_PER_TURN = 1000, 10, 500
LONGEST_TEXT, LONGEST_LIST = 1000, 100
MOST_VALUES, MOST_ELEMENTS, LONGEST_VALUE = 200, 1000, 100
PROGRAM_FILE = "<program>"
BLOCK_MARK = re.compile(r"\s*# block (\S+)")


def lock_in():
    """Leaves the process nothing but its memory and its three pipes. Raises when that can't be done."""
    PR_SET_PDEATHSIG, PR_SET_DUMPABLE, SIGKILL = 1, 4, 9
    ALLOW, FAIL_WITH_EPERM, IS_EQUAL, MAP_PRIVATE_ANONYMOUS = 0x7FFF0000, 0x00050001, 4, 0x22

    class Comparison(ctypes.Structure):
        _fields_ = [("argument", ctypes.c_uint), ("operator", ctypes.c_int), ("value", ctypes.c_uint64), ("mask", ctypes.c_uint64)]

    def check(result, what):
        if result != 0:
            raise OSError(f"{what} failed with {result}")

    libc, seccomp = ctypes.CDLL(None), ctypes.CDLL("libseccomp.so.2")
    os.closerange(3, 2**31 - 1)
    check(libc.prctl(PR_SET_PDEATHSIG, ctypes.c_ulong(SIGKILL), 0, 0, 0), "prctl")
    check(libc.prctl(PR_SET_DUMPABLE, ctypes.c_ulong(0), 0, 0, 0), "prctl")
    resource.setrlimit(resource.RLIMIT_AS, (MEMORY_LIMIT, MEMORY_LIMIT))

    seccomp.seccomp_init.restype = ctypes.c_void_p
    rules = ctypes.c_void_p(seccomp.seccomp_init(ctypes.c_uint32(FAIL_WITH_EPERM)))

    def allow(name, only=None):
        number = seccomp.seccomp_syscall_resolve_name(name.encode())
        check(seccomp.seccomp_rule_add_array(rules, ctypes.c_uint32(ALLOW), number, 1 if only else 0, only), name)

    for name in "read", "write", "brk", "munmap", "mremap", "exit_group":
        allow(name)
    allow("mmap", ctypes.pointer(Comparison(3, IS_EQUAL, MAP_PRIVATE_ANONYMOUS, 0)))  # shared memory would escape the limit
    check(seccomp.seccomp_load(rules), "seccomp_load")
    try:
        os.open("/", os.O_RDONLY)
    except PermissionError:
        return
    raise OSError("files can still be opened")


def send(message):
    data = (json.dumps(message) + "\n").encode()
    while data:
        data = data[os.write(1, data):]


def receive():
    line = sys.__stdin__.buffer.readline()
    if not line:
        os._exit(0)
    return json.loads(line)


class Steps(ast.NodeTransformer):
    """Puts a call before each statement, so that even `while True: pass` gives the turn back."""

    def __init__(self, source):
        marks = (BLOCK_MARK.match(line) for line in re.split(r"\r\n|\r|\n", source))
        self.blocks = {number + 1: mark[1] for number, mark in enumerate(marks, 1) if mark}

    def generic_visit(self, node):
        for field in "body", "orelse", "finalbody":
            statements = getattr(node, field, None)
            if isinstance(statements, list):
                setattr(node, field, [part for index, statement in enumerate(statements) for part in self.step(statement, index, node)])
        return super().generic_visit(node)

    def step(self, statement, index, parent):
        has_docstring = isinstance(parent, (ast.Module, ast.FunctionDef, ast.ClassDef)) and ast.get_docstring(parent, clean=False)
        if index == 0 and has_docstring or isinstance(statement, ast.ImportFrom) and statement.module == "__future__":
            return [statement]
        arguments = [ast.Constant(statement.lineno), ast.Constant(self.blocks.pop(statement.lineno, None))]
        return [ast.copy_location(ast.Expr(ast.Call(ast.Name("__step__", ast.Load()), arguments, [])), statement), statement]


class Thing:
    """A marker or a person that the robot saw."""

    def __init__(self, name, x, y, distance, place):
        self.name, self.x, self.y, self.distance, self._place = name, x, y, distance, place

    def __repr__(self):
        return f"<{self.name} at x {self.x:.2f}, y {self.y:.2f}, {self.distance:.2f} m away>"


class Run:
    """The program's side of the turns: collects what it says, and keeps what the robot sensed last."""

    def __init__(self, start):
        self.start, self.senses = start, start["senses"]
        self.names = {"__name__": "__main__"}
        self.hits = collections.deque(maxlen=LONGEST_LIST)
        self.orders, self.printed, self.unfinished_line = [], [], ""
        self.line, self.block, self.statements, self.sent_values = 0, None, 0, None

    def step(self, line, block):
        if self.statements >= STATEMENTS_PER_TURN or block and self.block:
            self.pass_turn()
        self.line, self.block = line, block or self.block
        self.statements += 1

    def order(self, name, arguments, waits):
        self.orders.append([name, *arguments])
        if waits or len(self.orders) >= ORDERS_PER_TURN:
            return self.pass_turn()

    def write(self, text):
        *lines, rest = (self.unfinished_line + text).split("\n")
        self.unfinished_line = rest[:LONGEST_TEXT]
        for line in lines:
            self.printed.append(line[:LONGEST_TEXT])
            if len(self.printed) >= LINES_PER_TURN:
                self.pass_turn()
        return len(text)

    def flush(self):
        pass

    def pass_turn(self, **ending):
        limit = sys.getrecursionlimit()
        sys.setrecursionlimit(limit + 50)  # a program that is about to overflow must not break the exchange half-way
        message = {"line": self.line, "block": self.block, "orders": self.orders, "printed": self.printed, **ending}
        values = self.values()
        if values != self.sent_values:
            message["values"] = self.sent_values = values
        send(message)
        self.orders, self.printed, self.block, self.statements = [], [], None, 0
        self.senses = receive()
        self.hits.extend(self.senses["hits"])
        sys.setrecursionlimit(limit)
        return self.senses["result"]

    def values(self):
        """What the program's globals hold: those that its text announces, in their order, and a Python program's others by name."""
        room = MOST_ELEMENTS  # of all lists together

        def number(value):
            return float(value) if isinstance(value, (int, float)) and abs(value) < 1e38 else 0.0

        def plain(value):
            return value[:LONGEST_VALUE] if type(value) is str else number(value)

        def elements(value):
            nonlocal room
            taken = [plain(element) for element in value[:min(LONGEST_LIST, room)]] if isinstance(value, (list, tuple)) else []
            room -= len(taken)
            return taken

        # The program's own classes are asked nothing: their answers would be steps of the program
        def word(value):
            return str(value) if type(value) in (str, bool) or type(value) in (int, float) and abs(value) < 1e38 else "…"

        def shown(value):
            if type(value) in (int, float):
                return number(value)
            if type(value) in (list, tuple):
                if all(type(element) in (int, float) for element in value[:LONGEST_LIST]):
                    return elements(value)
                return ", ".join(map(word, value[:LONGEST_LIST]))[:LONGEST_VALUE]
            return word(value)[:LONGEST_VALUE]

        announced = {*self.start["variables"], *self.start["lists"]}
        own = [(name, value) for name, value in self.names.items() if self.start["reportsAll"]
               and type(value) in (int, float, bool, str, list, tuple) and name not in announced and not name.startswith("__")]
        return {"variables": [plain(self.names.get(name)) for name in self.start["variables"]],
                "lists": [elements(self.names.get(name)) for name in self.start["lists"]],
                "own": [[name[:LONGEST_VALUE], shown(value)] for name, value in own[:MOST_VALUES]]}


def checked(call, parameter, value):
    name, kind = f"{call}(): {parameter['name']}", parameter["kind"]
    if kind == "Flag":
        return bool(value)
    if kind == "Thing":
        if not isinstance(value, Thing):
            raise TypeError(f"{name} must be one of markers() or people(), not {type(value).__name__}")
        return value._place
    if kind == "Word":
        if value not in parameter["choices"]:
            raise ValueError(f"{name} must be one of {', '.join(map(repr, parameter['choices']))}, not {value!r}")
        return value
    if not isinstance(value, numbers.Real):
        raise TypeError(f"{name} must be a number, not {type(value).__name__}")
    if value != value or abs(value) == math.inf:
        raise ValueError(f"{name} must be a finite number, not {value}")
    return float(min(max(value, parameter["min"]), parameter["max"]))


def make_robot(run):
    """The object `robot`, with a function for each of the host's calls."""
    robot = types.ModuleType("robot")

    def give(name, *values):
        call = calls[name]
        return run.order(name, [checked(name, *pair) for pair in zip(call["parameters"], values)], call["waits"])

    def people():
        if run.senses["people"] is None:
            run.order("people", [], waits=True)  # the robot looks for people only from the first time that it is asked
        return [Thing(**seen) for seen in run.senses["people"] or []]

    # Real functions with real signatures, so that Python itself tells of a missing or misspelt argument
    calls = {call["name"]: call for call in run.start["calls"]}
    for name, call in calls.items():
        signature = (p["name"] if p["default"] is None else f"{p['name']}={p['default']!r}" for p in call["parameters"])
        arguments = "".join(", " + p["name"] for p in call["parameters"])
        scope = {"give": give}
        exec(f"def {name}({', '.join(signature)}): return give({name!r}{arguments})", scope)
        setattr(robot, name, scope[name])
    vars(robot).update(
        robot=robot,
        clock=lambda: run.senses["time"],
        hit=lambda: run.hits.popleft() if run.hits else None,
        markers=lambda: [Thing(**seen) for seen in run.senses["markers"]],
        people=people,
        position=lambda: tuple(run.senses["position"]),
        heading=lambda: run.senses["heading"],
        gimbal=lambda: tuple(run.senses["gimbal"]),
        health=lambda: run.senses["health"])
    return robot


def describe(error, last_line):
    """The line in the program and the message, as Python would end its traceback."""
    if isinstance(error, SyntaxError) and error.filename == PROGRAM_FILE:
        return {"line": error.lineno or 0, "message": f"{type(error).__name__}: {error.msg}"}
    line, frame = last_line, error.__traceback__
    while frame:
        if frame.tb_frame.f_code.co_filename == PROGRAM_FILE:
            line = frame.tb_lineno
        frame = frame.tb_next
    text = str(error)[:LONGEST_TEXT]
    return {"line": line, "message": f"{type(error).__name__}: {text}" if text else type(error).__name__}


def main():
    try:
        lock_in()
    except Exception as error:
        send({"locked": False, "why": str(error)})
        return
    send({"locked": True})

    start = receive()
    run = Run(start)
    robot = sys.modules["robot"] = run.names["robot"] = make_robot(run)
    builtins.__step__, builtins.exit, builtins.quit = run.step, sys.exit, sys.exit
    sys.stdin, sys.stdout, sys.stderr = io.StringIO(), run, run
    time.sleep, time.time = robot.wait, lambda: run.senses["now"]
    time.monotonic = time.perf_counter = robot.clock
    random.seed(start["seed"])
    warnings.simplefilter("ignore")

    failure, reserve = None, bytearray(2 << 20)  # room to report in when the program has used all memory
    try:
        tree = Steps(start["code"]).visit(ast.parse(start["code"], PROGRAM_FILE))
        exec(compile(ast.fix_missing_locations(tree), PROGRAM_FILE, "exec"), run.names)
    except SystemExit:
        pass
    except BaseException as error:
        del reserve
        failure = describe(error, run.line)
    if run.unfinished_line:
        run.write("\n")
    run.pass_turn(ended=True, error=failure)


main()
