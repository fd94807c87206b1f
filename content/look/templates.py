"""Writes templates as people do: what is short stands on one line."""
import json
import os
import sys

ROOT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../..")
RESOURCES = os.path.join(ROOT, "resources")
WIDTH = 150
# What stands first tells what it is and where.
FIRST = ["type", "name", "template", "active", "layer", "position", "angles", "scale"]


def text_of(value, indent=0, used=0):
    """JSON in as few lines as fit; `used` is what stands before it on its line."""
    if isinstance(value, float):
        value = int(value) if value == int(value) else round(value, 5)
    short = json.dumps(value, ensure_ascii=False)
    if isinstance(value, dict) and value:
        value = {key: value[key] for key in [key for key in FIRST if key in value] + [key for key in value if key not in FIRST]}
        short = "{ " + ", ".join(f"{json.dumps(key)}: {text_of(one, -1)}" for key, one in value.items()) + " }"
    elif isinstance(value, list) and value:
        short = "[" + ", ".join(text_of(one, -1) for one in value) + "]"
    if indent < 0 or indent + used + len(short) <= WIDTH or not isinstance(value, (dict, list)):
        return short
    inner, more = " " * (indent + 2), indent + 2
    is_list = isinstance(value, list)
    # Plain values share lines; what has parts begins its own.
    lines, line = [], ""
    for key, one in enumerate(value) if is_list else value.items():
        part = text_of(one, more) if is_list else f"{json.dumps(key)}: {text_of(one, more, len(key) + 4)}"
        if "\n" in part or is_list and isinstance(one, (dict, list)) or len(inner + line + part) + 2 > WIDTH:
            is_alone = "\n" in part or is_list and isinstance(one, (dict, list))
            lines += [line] * bool(line) + [part] * is_alone
            line = "" if is_alone else part
        else:
            line += ", " * bool(line) + part
    rows = ",\n".join(inner + row for row in lines + [line] * bool(line))
    return "{["[is_list] + "\n" + rows + "\n" + " " * indent + "}]"[is_list]


WRITTEN = set()


def remove_others():
    """What the calling script wrote in former runs, for things that are gone. All that stays has been written by now."""
    mark = f"Made by {os.path.relpath(sys._getframe(1).f_code.co_filename, ROOT)}."
    for folder, _, files in os.walk(RESOURCES):
        for file in (os.path.join(folder, name) for name in files if name.endswith((".template", ".asset", ".clip", ".scene"))):
            if os.path.realpath(file) not in WRITTEN:
                with open(file) as text:
                    is_ours = text.readline().endswith(mark + "\n")
                if is_ours:
                    print(os.path.relpath(file, RESOURCES), "is gone")
                    os.remove(file)


def write(path, value, comment="", kind="template"):
    """A resource file, named as the game does. It stays untouched when nothing changes. Its first line names the script that calls, so
    that nobody changes by hand what the next run undoes."""
    file = f"{RESOURCES}/{path}.{kind}"
    WRITTEN.add(os.path.realpath(file))
    if "Made by" not in comment:
        script = os.path.relpath(sys._getframe(1).f_code.co_filename, ROOT)
        comment = f"{comment} Made by {script}.".strip()
    text = f"// {comment}\n{text_of(value)}\n"
    os.makedirs(os.path.dirname(file), exist_ok=True)
    if not os.path.exists(file) or open(file).read() != text:
        with open(file, "w") as out:
            out.write(text)
