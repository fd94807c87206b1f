"""Makes the pages that come with the game out of its texts: help in every language, and the documents in those that they are written in.

Run after the texts have changed:  python3 content/pages/make.py
"""
import html
import json
import os
import re

ROOT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../resources")
TEXTS = os.path.join(ROOT, "Configs/Localization")
# The language of the pages that stand in no folder of their own.
MAIN = "en"
DOCUMENTS = {"Terms": ("UserAgreement", "SETTINGS_USER_AGREEMENT_BUTTON")}

PAGE = """<!DOCTYPE html>
<html lang="{language}">
<head>
<meta charset="utf-8">
<title>{title}</title>
<link rel="stylesheet" href="{up}Page.css">
</head>
<body>
<h1>{title}</h1>
{sections}
</body>
</html>
"""


def read(path):
    with open(os.path.join(ROOT, path), encoding="utf-8") as file:
        return json.load(file)


def texts_of(language):
    texts = {}
    for name in sorted(os.listdir(os.path.join(TEXTS, language))):
        texts.update(read(f"Configs/Localization/{language}/{name}"))
    # Where the game may end a line, a page does so by itself.
    return {key: text.replace("␠", "") for key, text in texts.items()}


def section(heading, paragraphs):
    head = [f"<h2>{html.escape(heading, quote=False)}</h2>"] if heading else []
    return "\n".join(["<section>", *head, *(f"<p>{html.escape(p, quote=False)}</p>" for p in paragraphs), "</section>"])


def document(name, language):
    """The sections of a document; a bold line begins one."""
    lines = read(f"Configs/{name}.json").get(language, {}).get("Content", [])
    sections = [(None, [])]
    for line in lines:
        heading = re.fullmatch(r"<b>(.*)</b>", line)
        if heading:
            sections.append((heading[1], []))
        elif line:
            sections[-1][1].append(line)
    return [one for one in sections if one[1]]


def write(name, language, title, sections):
    folder = "" if language == MAIN else language
    path = os.path.join(ROOT, "Pages", folder, name + ".html")
    os.makedirs(os.path.dirname(path), exist_ok=True)
    page = PAGE.format(language=language, title=title, up="../" if folder else "", sections="\n".join(section(*one) for one in sections))
    with open(path, "w", encoding="utf-8") as file:
        file.write(page)


for language in sorted(os.listdir(TEXTS)):
    if not os.path.isdir(os.path.join(TEXTS, language)):
        continue
    texts = texts_of(language)
    how_to_play = [(texts[one["Question"]], [texts[one["Answer"]]]) for one in read("Configs/Help.json")["HowToPlay"]]
    # What stands before the first heading says where to find the above.
    write("Help", language, texts["SETTINGS_HELP_BUTTON"], how_to_play + [one for one in document("HelpAndFaq", language) if one[0]])
    for name, (config, title) in DOCUMENTS.items():
        if sections := document(config, language):
            write(name, language, texts[title], sections)
